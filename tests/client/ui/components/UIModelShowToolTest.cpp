#include "client/ui/components/UIModelShowTool.h"
#include "engine/render/Texture.h"
#include "tests/client/ui/WindowTest.h"

namespace {
class UIModelShowToolTest : public WindowTest {
protected:
    UIModelShowToolTest()
        : WindowTest({{"scenes/Fox.yaml", "{ kind: object, tail: }"}, {"scenes/Owl.yaml", "kind: object"}}) {}
};
}

TEST_F(UIModelShowToolTest, PreviewsStandApart) {
    std::vector<Ref<UIModelShowData>> shown;
    for (int i = 0; i < 3; ++i) shown.push_back(UIModelShowTool::CreateModelData("Fox"));
    EXPECT_EQ(shown[2]->Node().Position(), Vec3(5000, 5040, 5000));
    UIModelShowTool::DisposeModelShow(shown[0]);
    EXPECT_EQ(shown[0], nullptr);
    EXPECT_EQ(shown[1]->Node().Position(), Vec3(5000, 5000, 5000));
    EXPECT_EQ(shown[2]->Node().Position(), Vec3(5000, 5020, 5000));

    EXPECT_THROW(UIModelShowTool::CreateModelData("Unicorn"), std::runtime_error);
    EXPECT_EQ(Scenode::Roots().back()->Name(), "UIShowModelCamera");
    Engine::Step(0);
    UIModelShowTool::CreateModelData("Fox");
    EXPECT_EQ(Scenode::Roots().back()->Position(), Vec3(5000, 5040, 5000)) << "what failed takes no place";

    const auto alone = UIModelShowTool::Create("Owl");
    UIModelShowTool::ResetModelShowPosition();
    EXPECT_EQ(alone->model->Position(), Vec3(0, 5000, 100));
}

TEST_F(UIModelShowToolTest, OnlyItsCameraSeesAModel) {
    const auto fox = UIModelShowTool::CreateModelData("Fox");
    const Camera& camera = *fox->camera;
    EXPECT_EQ(camera.OrthographicSize(), 0.72f);
    EXPECT_EQ(camera.FieldOfView(), 60);
    EXPECT_EQ(fox->renderTexture->Size(), (Vec2{512, 512}));
    EXPECT_EQ(fox->model->Position(), Vec3(5000, 5000, 5010));
    EXPECT_EQ(camera.CullingMask(), 1u << fox->model->Get("tail").Layer());

    const auto owl = UIModelShowTool::CreateModelData("Owl", {.layerName = "GuideUI", .orthographicSize = 6});
    EXPECT_EQ(owl->camera->FieldOfView(), 6);
    owl->ChangeModel("Fox");
    EXPECT_EQ(owl->model->Name(), "Fox");
    EXPECT_EQ(owl->camera->CullingMask(), 1u << owl->model->Get("tail").Layer());
    EXPECT_EQ(owl->root->ChildCount(), 1);
}
