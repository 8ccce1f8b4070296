#include "client/resources/ResourceIOTool.h"
#include "client/resources/ResourceManager.h"
#include "engine/device/Folders.h"
#include "engine/object/Component.h"

namespace {
/// Writes the list of sensitive words anew, one a line, whatever commas stood between them. Developers put it on an
/// object of a template.
class MaskWordMakeTool : public Component {
    SETTINGS(MaskWordMakeTool, maskDataBaseName, savePath)
    void OnCreate() override {
        constexpr std::string_view wide = "，";
        std::string words = ResourceManager::LoadText(maskDataBaseName);
        if (words.empty()) return;
        for (size_t at = 0; (at = words.find(wide, at)) != words.npos;) words.replace(at, wide.size(), ",");
        std::string lines;
        for (const char c : words + ',') {
            lines += c;
            if (c == ',') lines += '\n';
        }
        ResourceIOTool::WriteStringByFile(Folders::Package() + savePath, lines);
    }

    std::string maskDataBaseName = "MaskWordData";
    std::string savePath = "/Resources/Data/NameWorld/MaskWordData3.txt"; // below the folder of the game
};
COMPONENT(MaskWordMakeTool)
}
