#include "client/values/Fill.h"
#include "client/values/ParseArgsHelper.h"
#include "client/values/TimeText.h"
#include <gtest/gtest.h>

TEST(Fill, ReplacesPlacesOnce) {
    EXPECT_EQ(Fill("{1}/{0} {2} {x} {", "{1}", 5), "5/{1} {2} {x} {");
    EXPECT_EQ(FillPlaces("{0}{1}", {std::nullopt, "b"}), "{0}b");
    EXPECT_EQ(Fill("<b>{0}</b>", "<size=500>青灯"), "<b>＜size=500>青灯</b>");
    EXPECT_EQ(ReplaceAll("#n#nend", "#n", "##n"), "##n##nend");
}

TEST(ParseArgsHelper, FillsServerTexts) {
    EXPECT_EQ(ParseArgsHelper::ParseArgs({"1|name:Mira", "9|x", "4|12"}, "{0} took {1} of {2}"), "Mira took 12 of {2}");
    EXPECT_EQ(ParseArgsHelper::ParseArgs(std::vector<std::string>(6, "4|1"), "{0}"), "{0}");
    for (const char* broken : {"1|name", "4", "x|1", ""})
        EXPECT_THROW(ParseArgsHelper::ParseArgs({broken}, "{0}"), std::runtime_error) << broken;
}

TEST(TimeText, WritesAClock) {
    EXPECT_EQ(FloatPlus::TimeFormatConversion(3723000), "01 : 02 : 03");
    EXPECT_EQ(FloatPlus::TimeFormatConversion(59999), "00 : 00 : 59");
    EXPECT_EQ(FloatPlus::TimeFormatConversion(25 * 3600000), "01 : 00 : 00");
}
