/*
 * Checks the limit of a ShortList and that slots left over from before a Clear have no part in a
 * comparison.
 */
#include "engine/data/ShortList.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

TEST(ShortList, HoldsWhatFitsAndRefusesMore)
{
    ShortList<int, 3> list{4, 5};
    list.Add(6);
    EXPECT_THROW(list.Add(7), std::length_error);
    EXPECT_EQ(list.Last(), 6);
    list.Clear();
    list.Add(4);
    EXPECT_EQ(list, (ShortList<int, 3>{4})) << "what was there before doesn't count";
}

} // namespace
} // namespace Orvanne
