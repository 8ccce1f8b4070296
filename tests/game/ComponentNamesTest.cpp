#include "engine/device/Files.h"
#include "engine/object/ComponentClass.h"
#include <gtest/gtest.h>

TEST(ComponentNamesTest, TheGameKnowsWhatTemplatesMayAddWhereverItLies) {
    constexpr std::string_view mark = "\nCOMPONENT(";
    for (const std::string& file : Files::ListAll("spare/")) {
        const std::string text = Files::Read("spare/" + file).value();
        for (size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + 1)) {
            const size_t name = at + mark.size();
            const std::string component = text.substr(name, text.find(')', name) - name);
            EXPECT_TRUE(ComponentClass::Find(component)) << component << " in " << file;
        }
    }
}
