#include "engine/animation/SkeletonPose.h"
#include "engine/assets/FolderSource.h"
#include "engine/assets/NameTable.h"
#include <gtest/gtest.h>

namespace {
/// The figures that the game ships, as the build paints them; effects have skeletons of their own.
class FiguresTest : public testing::Test {
protected:
    FiguresTest() {
        auto source = std::make_shared<FolderSource>(std::vector<std::string>{"build/content"});
        Assets::SetSource(source);
        for (const std::string& path : source->Paths())
            if (const AssetPath file(path); file.extension == ".skeleton.json") m_names.emplace_back(file.name);
    }
    ~FiguresTest() override { Assets::SetSource(nullptr); }

    std::vector<std::string> m_names;
};

TEST_F(FiguresTest, EveryClipButDyingEndsAsItBegan) {
    ASSERT_GE(m_names.size(), 8u);
    for (const std::string& name : m_names) {
        const auto skeleton = Assets::Load<Skeleton>(name);
        for (const char* clipName : {"idle", "run", "attack", "cast", "hurt", "win", "die"}) {
            SCOPED_TRACE(name + " " + clipName);
            const SkeletonClip* clip = skeleton->FindClip(clipName);
            ASSERT_TRUE(clip);
            if (clip->name == "die") continue;
            SkeletonPose start, end;
            start.Rest(*skeleton), end.Rest(*skeleton);
            start.Apply(*skeleton, *clip, 0), end.Apply(*skeleton, *clip, clip->length);
            for (size_t i = 0; i < skeleton->bones.size(); ++i) {
                SCOPED_TRACE(skeleton->bones[i].name);
                EXPECT_FLOAT_EQ(start.bones[i].turn, end.bones[i].turn);
                EXPECT_EQ(start.bones[i].at, end.bones[i].at);
                EXPECT_EQ(start.bones[i].scale, end.bones[i].scale);
            }
        }
    }
}
}
