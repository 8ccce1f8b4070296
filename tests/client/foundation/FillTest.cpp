/*
 * Checks text filling: inserted text is not searched again, and unfilled places stay.
 */
#include "client/foundation/Fill.h"
#include <gtest/gtest.h>

TEST(Fill, ReplacesPlacesOnce) {
    EXPECT_EQ(Fill("{1}/{0} {2} {x} {", "{1}", 5), "5/{1} {2} {x} {");
    EXPECT_EQ(FillPlaces("{0}{1}", {std::nullopt, "b"}), "{0}b");
    EXPECT_EQ(ReplaceAll("#n#nend", "#n", "##n"), "##n##nend");
}
