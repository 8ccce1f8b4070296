#include "engine/render/Sprite.h"
#include "engine/assets/Assets.h"
#include "engine/object/Value.h"
#include "engine/render/PictureFile.h"
#include "tests/engine/Cost.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Png.h"
#include <gtest/gtest.h>
#include <zlib.h>

using namespace std::string_literals;

namespace {
std::string WebP(const std::string& chunk) {
    return Str("RIFF", static_cast<char>(chunk.size() + 4), "\0\0\0"s, "WEBP", chunk);
}

/// A part of a PNG file, with packed content.
std::string Packed(const std::string& head, const std::string& text) {
    std::string packed(text.size() + 100, '\0');
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
    const std::string part = head + packed.substr(0, size);
    const auto number = [](uint64_t of) { return Str(char(of >> 24), char(of >> 16), char(of >> 8), char(of)); };
    return number(part.size() - 4) + part + number(crc32(0, reinterpret_cast<const Bytef*>(part.data()), part.size()));
}

class SpriteTest : public testing::Test {
protected:
    void Use(MemorySource::Files files) { Assets::SetSource(std::make_shared<MemorySource>(std::move(files))); }
    ~SpriteTest() override { Assets::SetSource(nullptr); }

    /// What loading the sprite "a" says when it fails.
    std::string Failure() {
        try {
            Assets::Load<Sprite>("a");
        } catch (const std::exception& failure) {
            return failure.what();
        }
        return "none";
    }
};
}

TEST_F(SpriteTest, ComesByNameFromASheetOrAWholePicture) {
    Use({{"art/kit.png", Png(64, 32)},
         {"art/kit.sheet.json", R"({"scale": 2, "sprites": {
             "panel": {"rect": [0, 0, 20, 10], "border": [1, 2, 3, 4]},
             "petal": {"rect": [24, 2, 8, 4], "trim": [10, 20, 100, 50], "pivot": [0, 1]}}})"},
         {"art/photo.png", Png(5, 3)}});

    const auto panel = Assets::Load<Sprite>("panel"), petal = Assets::Load<Sprite>("petal");
    EXPECT_EQ(panel->size, (Vec2{10, 5}));
    EXPECT_EQ(panel->border, (Sprite::Border{1, 2, 3, 4}));
    EXPECT_EQ(petal->texture, panel->texture);
    EXPECT_EQ(petal->size, (Vec2{100, 50}));
    EXPECT_EQ(petal->shown, (Rect{10, 28, 4, 2}));
    EXPECT_EQ(petal->pivot, (Vec2{0, 1}));
    EXPECT_EQ(Assets::Load<Sprite>("photo")->size, (Vec2{5, 3}));

    std::shared_ptr<Sprite> read;
    Read(Value("petal"), read);
    EXPECT_EQ(read, petal);
    EXPECT_THROW(Read(Value("nobody"), read), ValueError);
}

TEST_F(SpriteTest, BrokenFilesSayWhatIsWrong) {
    std::string flipped = Png(64, 32);
    flipped[flipped.size() / 2] ^= 1;
    const std::string whole = Png(64, 32), sheet = R"({"sprites": {"a": {"rect": [60, 0, 8, 8]}}})";
    const struct {
        std::map<std::string, std::string, std::less<>> files;
        const char* says;
    } cases[] = {
        {{{"a.png", "this is no picture"}}, "a.png: this picture can't be read"},
        {{{"a.png", whole.substr(0, whole.size() - 30)}}, "a.png: this PNG picture is broken"},
        {{{"a.png", flipped}}, "a.png: this PNG picture is broken"},
        {{{"kit.sheet.json", sheet}, {"kit.png", whole}},
         "a rectangle of \"a\" inside of the picture's 64 x 32 pixels"},
        {{{"kit.sheet.json", sheet}}, "there is no Texture named \"kit\""},
    };
    for (const auto& [files, says] : cases) {
        Use(files);
        EXPECT_NE(Failure().find(says), std::string::npos) << Failure();
    }
}

TEST(PictureFile, IsMeasuredBeforeItIsUnpacked) {
    const std::pair<std::string, std::pair<int, int>> files[] = {
        {Png(64, 32), {64, 32}},
        {Picture{64, 32, std::vector<uint8_t>(64 * 32 * 4)}.ToJpg(), {64, 32}},
        {WebP("VP8L\x0f\0\0\0\x2f\0\0\0\0"s), {1, 1}},
        {WebP("VP8 \x5e\0\0\0P\5\0\x9d\1*,\1\x14\0"s), {300, 20}},
        {WebP("VP8X\n\0\0\0\x10\0\0\0+\1\0\x13\0\0"s), {300, 20}}};
    for (const auto& [file, size] : files) {
        const PictureSize measured = MeasurePicture(file);
        EXPECT_EQ(std::pair(measured.width, measured.height), size);
        for (size_t length = 0; length < 16; ++length) // cut off, whatever it is
            EXPECT_THROW(MeasurePicture(std::string_view(file).substr(0, length)), std::runtime_error);
    }
    const std::string huge[] = {Png(1, 1).replace(16, 4, "\1\0\0\0"s), WebP("VP8X\n\0\0\0\0\0\0\0\xff\xff\xff\0\0\0"s),
                                "\xFF\xD8\xFF\xC0\0\x0b\x08\xff\xff\xff\xff"s};
    for (const std::string& file : huge) EXPECT_THROW(Picture::Decode(file), std::runtime_error);
    // Decoders would find a picture of another size in these.
    const std::string disguised[] = {"\xFF\xD8\xFF\1\0\2\xFF\xC0\0\x0b\x08\0\1\0\1"s,
                                     WebP("P\5\0\x9d\1*,\1\x14\0\0\0\0\0\0\0\0"s)};
    for (const std::string& file : disguised) EXPECT_THROW(MeasurePicture(file), std::runtime_error);
}

TEST(PictureFile, CostsWhatItShows) {
    const std::string plain = Png(64, 32), head = plain.substr(0, 33), rest = plain.substr(33);
    const std::string note = Packed("zTXtname\0\0"s, std::string(7000000, 'a')),
                      noted = head + note + note + note + note + rest;
    const auto cost = [](const std::string& file) { return Cost([&] { Picture::Decode(file); }); };
    EXPECT_LT(cost(noted), 20 * cost(plain));

    const auto going = [&](size_t bytes) {
        return head + Packed("IDAT", std::string(bytes, '\0')) + rest.substr(rest.size() - 12);
    };
    EXPECT_NO_THROW(CheckPictureFromOutside(going((64 * 4 + 1) * 32), 64 * 32));
    EXPECT_THROW(CheckPictureFromOutside(going(1000000), 64 * 32), std::runtime_error);
    EXPECT_THROW(CheckPictureFromOutside(plain, 64 * 31), std::runtime_error);

    // A file that comes in scans, each of which goes over the whole picture.
    std::string jpeg = Picture{64, 32, std::vector<uint8_t>(64 * 32 * 4)}.ToJpg();
    jpeg[jpeg.find("\xFF\xC0") + 1] = '\xC2';
    const size_t at = jpeg.find("\xFF\xDA");
    jpeg[at + 12] = 0; // it brings only the mean colours
    EXPECT_EQ(Picture::Decode(jpeg).width, 64);
    const std::string scan = jpeg.substr(at, jpeg.size() - 2 - at);
    for (int i = 0; i < 200; ++i) jpeg.insert(at, scan);
    EXPECT_THROW(Picture::Decode(jpeg), std::runtime_error);
}

TEST(Texture, GetsItsPixelsBackFromItsFile) {
    // One red pixel; PNG files are decoded later than others.
    const std::string files[] = {Picture{1, 1, {255, 0, 0, 255}}.ToPng(),
                                 WebP("VP8L\x0f\0\0\0\x2f\0\0\0\0\x07\x10\xfd\x8f\xfe\x07\x22\xa2\xff\1\0"s)};
    for (const std::string& file : files) {
        const auto texture = Texture::FromFile(file);
        for (int i = 0; i < 2; ++i) {
            const Texture::Rows rows = texture->TakeChanges(i > 0);
            ASSERT_NE(rows.pixels, nullptr);
            EXPECT_EQ(std::vector(rows.pixels, rows.pixels + 4), (std::vector<uint8_t>{255, 0, 0, 255}));
            texture->DropPixels();
        }
    }
}
