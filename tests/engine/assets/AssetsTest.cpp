#include "engine/assets/Assets.h"
#include "engine/assets/NameTable.h"
#include "engine/object/Value.h"
#include "tests/engine/Failure.h"
#include "tests/engine/MemoryAssets.h"
#include <gtest/gtest.h>

namespace {
struct Picture : Asset {
    std::string from;
};
struct Sheet : Asset {};
struct Piece : Asset {
    std::shared_ptr<Sheet> sheet;
};

struct AssetsTest : testing::Test {
    AssetsTest() {
        Assets::AddKind<Picture>({".png"}, [](const std::string& bytes, const std::string& path) {
            if (bytes.empty()) throw std::runtime_error("no picture");
            auto picture = std::make_shared<Picture>();
            picture->from = path;
            return picture;
        });
        Assets::AddKind<Sheet>({".sheet.json"},
                               [](const std::string&, const std::string&) { return std::make_shared<Sheet>(); });
        Assets::AddKind<Piece>({".png"},
                               [](const std::string&, const std::string&) { return std::make_shared<Piece>(); });
        Assets::AddParts<Piece, Sheet>(
            [](const std::shared_ptr<Sheet>& sheet, const std::string&) {
                auto piece = std::make_shared<Piece>();
                piece->sheet = sheet;
                return piece;
            },
            [](const Sheet&) {
                return std::vector<std::string>{"Panel", "kit"};
            });
    }
    ~AssetsTest() override { Assets::SetSource(nullptr); }
};

const MemorySource Tree({{"art/Bag.png", "x"},
                         {"art/Kit.png", "x"},
                         {"art/Kit.sheet.json", R"({"sprites": {"Panel": {}, "kit": {}}})"},
                         {"art/panel.svg", "a source, not an asset"},
                         {"art/broken.png", ""},
                         {"texts/Help.txt", "\xEF\xBB\xBF帮助"}});
}

TEST_F(AssetsTest, FindsByNameAndExactKindWithAndWithoutAWrittenTable) {
    std::vector<std::string> problems;
    MemorySource built(Tree);
    built.files[std::string(NameTable::FileName)] = NameTable::Scan(Tree, problems).Write();
    EXPECT_EQ(problems, std::vector<std::string>{});

    for (const MemorySource& tree : {Tree, built}) {
        Assets::SetSource(std::make_shared<MemorySource>(tree));
        EXPECT_EQ(Assets::Load<Picture>("bag")->from, "art/Bag.png");
        EXPECT_EQ(Assets::Load<Picture>("BAG")->Name(), "Bag");
        EXPECT_EQ(Assets::Load<Piece>("panel")->sheet, Assets::Load<Sheet>("kit"));
        EXPECT_EQ(Assets::Load<Piece>("PANEL")->Name(), "Panel");
        EXPECT_TRUE(Assets::Load<Piece>("Kit")->sheet) << "the part goes before the whole picture";
        EXPECT_FALSE(Assets::Load<Piece>("bag")->sheet);
        EXPECT_EQ(Assets::FindText("help"), "帮助");
        EXPECT_EQ(Assets::FindText("resourcesmanifest"), built.files["ResourcesManifest.txt"]);

        EXPECT_TRUE(Assets::Has("panel"));
        EXPECT_FALSE(Assets::Has<Picture>("panel"));
        EXPECT_EQ(Assets::Find<Sheet>("bag"), nullptr);
        EXPECT_EQ(Failure([] { Assets::Load<Sheet>("bag"); }), "there is no Sheet named \"bag\"");
        EXPECT_EQ(Failure([] { Assets::Load<Picture>("broken"); }), "art/broken.png: no picture");

        std::shared_ptr<Picture> picture;
        Read(Value("Bag"), picture);
        EXPECT_EQ(picture, Assets::Load<Picture>("bag"));
        EXPECT_EQ(Failure([&] { Read(Value("panel"), picture); }), "expected the name of a Picture, found \"panel\"");
        Read(Value(""), picture);
        EXPECT_EQ(picture, nullptr);
    }
}

TEST_F(AssetsTest, TheSameObjectIsSharedWhileSomebodyHoldsIt) {
    Assets::SetSource(std::make_shared<MemorySource>(Tree));
    std::shared_ptr<Picture> held = Assets::Load<Picture>("bag");
    const int id = held->InstanceId();
    EXPECT_EQ(Assets::Load<Picture>("Bag"), held);
    held.reset();
    EXPECT_NE(Assets::Load<Picture>("bag")->InstanceId(), id);

    held = Assets::Load<Picture>("bag");
    const int before = Assets::Generation();
    Assets::SetSource(std::make_shared<MemorySource>(Tree));
    EXPECT_GT(Assets::Generation(), before);
    EXPECT_NE(Assets::Load<Picture>("bag"), held);
}

TEST_F(AssetsTest, WhatNeedsItselfIsAnError) {
    struct Link : Asset {};
    Assets::AddKind<Link>({".link"}, [](const std::string& next, const std::string&) {
        Assets::Load<Link>(next);
        return std::make_shared<Link>();
    });
    Assets::SetSource(std::make_shared<MemorySource>(MemorySource::Files{{"a.link", "b"}, {"b.link", "a"}}));
    EXPECT_EQ(Failure([] { Assets::Load<Link>("a"); }), "a.link: b.link: a.link: a needs itself");
}

TEST(NameTable, TellsWhatClashes) {
    struct Case {
        std::map<std::string, std::string, std::less<>> files;
        std::string problem;
    };
    const std::string sheet = R"({"sprites": {"panel": {}}})";
    for (const Case& c : std::initializer_list<Case>{
             {{{"a/bag.png", ""}, {"a/bag.skeleton.json", ""}, {"a/bag.txt", ""}}, ""},
             {{{"a/bag.png", ""}, {"b/Bag.png", ""}}, "two assets are named \"Bag\": a/bag.png and b/Bag.png"},
             {{{"a/Bag.txt", ""}, {"a/bag.png", ""}}, "two assets are named \"bag\": a/Bag.txt and a/bag.png"},
             {{{"a/bag.jpg", ""}, {"a/bag.png", ""}}, "one asset stands in two formats: a/bag.jpg and a/bag.png"},
             {{{"panel.png", ""}, {"panel.sheet.json", sheet}}, ""},
             {{{"panel.png", ""}, {"kit.sheet.json", sheet}},
              "two assets are named \"panel\": kit.sheet.json and panel.png"},
             {{{"a.sheet.json", sheet}, {"b.sheet.json", sheet}},
              "two assets are named \"panel\": a.sheet.json and b.sheet.json"},
             {{{"a\"b.png", ""}}, "no name may hold a tab, a line break or a quote: a\"b.png"},
         }) {
        std::vector<std::string> problems;
        NameTable::Scan(MemorySource(c.files), problems);
        EXPECT_EQ(problems, c.problem.empty() ? std::vector<std::string>{} : std::vector{c.problem});
    }
}
