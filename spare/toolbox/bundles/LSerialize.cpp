#include "spare/toolbox/bundles/LSerialize.h"

void LSerializeBundleMap::InitBundleNameDic() {
    m_bundleDic.Clear();
    for (const auto& [asset, bundle] : mMaps) {
        if (m_bundleDic.ContainsKey(asset)) Log::Warning("Key is exist ", asset, " current Bundle = ", bundle);
        m_bundleDic.Add(asset, bundle);
    }
}
