#include "client/ui/ExpectedControls.h"
#include "engine/assets/NameTable.h"
#include "engine/scene/Template.h"
#include "tests/client/ui/WindowTest.h"

namespace {
using TemplatesTest = WindowTest;

TEST_F(TemplatesTest, HaveEverythingThatCodeExpects) {
    UIManager::Init(); // which names the layers
    int count = 0;
    for (const std::string& path : Assets::Source().Paths()) {
        const AssetPath file(path);
        if (file.extension != ".yaml") continue;
        ++count;
        try {
            Scenode& copy = Assets::Load<Template>(file.name)->Create();
            EXPECT_EQ(ExpectedControls::MissingIn(copy), "") << path << " lacks these";
            copy.Destroy();
        } catch (const std::exception& failure) {
            ADD_FAILURE() << failure.what();
        }
    }
    EXPECT_GT(count, 0);
    for (const std::string& name : ExpectedControls::Names())
        EXPECT_TRUE(Assets::Has<Template>(name)) << name << " is in the code and has no template";
}
}
