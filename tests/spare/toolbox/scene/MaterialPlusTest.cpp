#include "spare/toolbox/scene/MaterialPlus.h"
#include "engine/ui/Image.h"
#include "tests/client/ClientTest.h"

using MaterialPlusTest = ClientTest;

TEST_F(MaterialPlusTest, KnowsKindsByTheirRegistration) {
    MaterialPlus& materials = MaterialPlus::Instance();
    MaterialProperties stone;
    materials.SetT(stone, "shine", 0.5f);
    EXPECT_EQ(materials.GetT<float>(stone, "shine"), 0.5f);
    EXPECT_EQ(materials.GetT<int>(stone, "shine"), 0) << "another kind";
    materials.SetGetT<float>([](const MaterialProperties&, std::string_view) { return 9.0f; });
    EXPECT_EQ(materials.GetT<float>(stone, "shine"), 0.5f) << "the first one counts";

    materials.SetT(stone, "place", Vec3(1, 2, 3));
    EXPECT_EQ(materials.GetT<Vec3>(stone, "place"), Vec3()) << "nobody has registered it";
    materials.SetSetT<Vec3>([](MaterialProperties& m, std::string_view name, Vec3 v) { m.Set(name, v.x); });
    materials.SetT(stone, "place", Vec3(1, 2, 3));
    EXPECT_EQ(materials.GetT<float>(stone, "place"), 1);

    const auto texture = std::make_shared<Texture>(4, 2);
    const auto part = std::make_shared<Sprite>();
    part->texture = texture;
    part->pixels = {1, 1, 1, 1};
    materials.SetT(stone, "image", part);
    EXPECT_EQ(materials.GetT<std::shared_ptr<Sprite>>(stone, "image")->pixels, (Rect{0, 0, 4, 2}));
}

TEST_F(MaterialPlusTest, PicturesWearMaterials) {
    Scenode& node = Scenode::Create("picture");
    node.Add<UIRect>();
    Image& image = node.Add<Image>();
    image.SetTint({1, 0.5f, 1, 1});
    MaterialProperties stone;
    stone.PutOn(image);
    MaterialPlus::Instance().SetT(stone, "color", Color{0.5f, 1, 1, 1});
    MaterialPlus::Instance().SetT(stone, "alpha", 0.5f);
    MaterialPlus::Instance().SetT(stone, "grey", 1.0f);
    EXPECT_EQ(image.Tint(), (Color{0.5f, 0.5f, 1, 0.5f}));
    EXPECT_TRUE(image.IsGrey());
    stone.TakeOff(image);
    EXPECT_EQ(image.Tint(), (Color{1, 0.5f, 1, 1}));
    EXPECT_FALSE(image.IsGrey());
}
