#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "tests/engine/ui/UITest.h"

using GalleriesTest = UITest;

// The galleries use every piece of the kit, so a misspelt word or a missing picture in any of them shows here.
TEST_F(GalleriesTest, StandAsTheyAreWritten) {
    int count = 0;
    for (const std::string& path : Assets::Source().Paths()) {
        if (!path.starts_with("gallery/")) continue;
        ++count;
        const Quiet quiet;
        try {
            Template::Parse(*Assets::Source().Read(path), path)->Create(canvas->Node());
            Engine::Step(0.02f);
        } catch (const std::exception& failure) {
            ADD_FAILURE() << failure.what();
        }
        for (const std::string& line : quiet.Lines()) ADD_FAILURE() << path << ": " << line;
    }
    EXPECT_GT(count, 3);
}
