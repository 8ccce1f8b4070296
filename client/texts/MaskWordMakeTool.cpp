#include "client/assets/ResourceManager.h"
#include "client/files/ResourceIOTool.h"
#include "engine/device/Folders.h"
#include "engine/object/Component.h"

namespace {
/// Writes the list of sensitive words anew, one a line, whatever commas stood between them. Developers put it on an
/// object of a template.
class MaskWordMakeTool : public Component {
    SETTINGS(MaskWordMakeTool, maskDataBaseName, savePath)
    void OnCreate() override {
        const std::string words = ReplaceAll(ResourceManager::LoadText(maskDataBaseName), "，", ",");
        if (words.empty()) return;
        ResourceIOTool::WriteStringByFile(Folders::Package() + savePath, ReplaceAll(words + ",", ",", ",\n"));
    }

    std::string maskDataBaseName = "MaskWordData";
    std::string savePath = "/Resources/Data/NameWorld/MaskWordData3.txt"; // below the folder of the game
};
COMPONENT(MaskWordMakeTool)
}
