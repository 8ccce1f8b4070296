#include "client/values/SingleField.h"
#include "tests/engine/Failure.h"
#include <gtest/gtest.h>

namespace {
using Texts = std::vector<std::string>;

enum class Season { Spring, Autumn };
DESCRIBE_ENUM(Season, Spring, Autumn)
}

TEST(ParseTool, ReadsCells) {
    EXPECT_EQ(ParseTool::Get<int32_t>(" -12 "), -12);
    EXPECT_EQ(ParseTool::Get<bool>(" TRUE"), true);
    EXPECT_EQ(ParseTool::Get<std::string>("nULL"), "");
    EXPECT_EQ(ParseTool::Get<std::string>(" null"), " null");
    EXPECT_EQ(ParseTool::Get<Color>("1,0.5,0"), (Color{1, 0.5f, 0, 1}));
    EXPECT_EQ(ParseTool::Get<Vec2>("1,2,3"), Vec2(1, 2));
    EXPECT_EQ(ParseTool::Get<Texts>("None"), Texts());
    EXPECT_EQ(ParseTool::Get<Texts>("none"), Texts{"none"});
    EXPECT_EQ(ParseTool::Get<Texts>("a||b"), (Texts{"a", "", "b"}));
    for (const auto& broken : std::initializer_list<std::function<void()>>{
             [] { ParseTool::Get<int32_t>("3000000000"); }, [] { ParseTool::Get<int32_t>("1.5"); },
             [] { ParseTool::Get<float>("1,5"); }, [] { ParseTool::Get<bool>("1"); },
             [] { ParseTool::Get<std::vector<float>>("1||2"); }, [] { ParseTool::Get<std::vector<int32_t>>("null"); }})
        EXPECT_NE(Failure(broken), "none");
    EXPECT_TRUE(Failure([] {
                    ParseTool::Get<Vec2>("1");
                }).starts_with("ParseVector2: Don't convert value to Vector2 value:1\n"));
}

TEST(ParseTool, ArraysNest) {
    for (const auto& [type, text, splits, json] : std::initializer_list<std::array<const char*, 4>>{
             {"IntArray", "1,2|3", ",", "[[1,2],[3]]"},
             {"IntArray", "NULL", ",", "[]"},
             {"StringArray", "a|null|b", "", R"(["a",null,"b"])"},
             {"Vector2Array", "1,2;3,4|5,6", ";", "[[[1,2],[3,4]],[[5,6]]]"}}) {
        const Value array = ParseTool::String2Array(EnumByName<FieldType>(type).value(), text, splits);
        EXPECT_EQ(WriteJson(array), json);
        EXPECT_EQ(ParseTool::String2Array(EnumByName<FieldType>(type).value(),
                                          ParseTool::ArrayObject2String(array, splits), splits),
                  WithoutNone(array));
    }
    EXPECT_EQ(ParseTool::ArrayObject2String({}), "null");
}

TEST(SingleField, HoldsAnyKind) {
    EXPECT_EQ(SingleField(Vec2(0.1f, -2)).Get<Vec2>(), Vec2(0.1f, -2));
    EXPECT_EQ(SingleField(Texts{"a", "b"}).m_content, "a|b");
    EXPECT_EQ(SingleField(FieldType::Color, std::nullopt).Get<Color>(), Color());
    EXPECT_EQ(SingleField(FieldType::Bool, std::nullopt).GetShowString(), "False");

    const SingleField season(Season::Autumn);
    EXPECT_EQ(season.m_enumType, "Season");
    EXPECT_EQ(season.GetEnum<Season>(), Season::Autumn);
    EXPECT_THROW(season.GetEnum<FieldType>(), std::runtime_error);
    SingleField::AddEnumType<Season>();
    EXPECT_EQ(SingleField(FieldType::Enum, std::nullopt, "Season").GetEnum<Season>(), Season::Spring);
    EXPECT_EQ(Failure([] { SingleField(FieldType::Enum, std::nullopt); }), "EnumType is Null! ");
}
