#include "spare/toolbox/scene/TextureScale.h"
#include "engine/render/Picture.h"

TEST(TextureScaleTest, PicturesTakeOtherSizes) {
    const auto grey = [](std::initializer_list<int> pixels) {
        std::vector<uint8_t> bytes;
        for (const int pixel : pixels) bytes.insert(bytes.end(), 4, static_cast<uint8_t>(pixel));
        return bytes;
    };
    Picture picture{2, 2, grey({0, 100, 200, 40})};
    TextureScale::Point(picture, 4, 1);
    EXPECT_EQ(picture.pixels, grey({0, 0, 100, 100}));
    picture = {3, 1, grey({0, 100, 200})};
    TextureScale::Bilinear(picture, 4, 2);
    EXPECT_EQ(picture.pixels, grey({0, 50, 100, 150, 0, 50, 100, 150}));
    picture = {1, 1, grey({7})};
    TextureScale::Bilinear(picture, 3, 1);
    EXPECT_EQ(picture.pixels, grey({7, 7, 7}));
    EXPECT_THROW(TextureScale::Point(picture, 0, 1), std::runtime_error);
    picture = {};
    EXPECT_THROW(TextureScale::Bilinear(picture, 1, 1), std::runtime_error);
}
