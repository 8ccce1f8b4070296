#include "client/ui/components/UIModelShowTool.h"
#include "engine/render/Texture.h"
#include "engine/ui/Image.h"

namespace {
/// Shows a model on the `RawImage` of its object, to look at and to turn. Windows have their own ways.
class ModelShowSample : public Component {
    SETTINGS(ModelShowSample, model, size, position)

    void OnStart() override {
        m_shown = UIModelShowTool::CreateModelData(
            model, {.orthographicSize = size, .localPosition = position, .texSize = UIRect::Get(Node()).Size()});
        Node().Get<RawImage>()->SetPicture(m_shown->renderTexture);
        UIModelShowTool::AddDrag(Node(), *m_shown->model);
    }
    void OnDestroy() override { UIModelShowTool::DisposeModelShow(m_shown); }

    std::string model;
    float size = 6; // half of the height that shows
    Vec3 position{0, 0, 10};
    Ref<UIModelShowData> m_shown;
};
COMPONENT(ModelShowSample)
}
