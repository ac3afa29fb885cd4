/*
 * Checks that name lookup reaches the whole of both enums and that server statuses turn into the
 * right codes.
 */
#include "game/terms/ErrorCode.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(ErrorCode, NamesEveryMember)
{
    // Changes with every member added or removed; a member outside the listed ranges would not be
    // counted.
    EXPECT_EQ(EnumMembers<ErrorCode>().size(), 118u);
    EXPECT_EQ(EnumName(ErrorCode::OutOfSync), "OutOfSync");
    EXPECT_EQ(EnumName(ResponseStatus::Duplicated), "Duplicated");
}

TEST(ErrorCode, ComesFromTheServersStatus)
{
    // Chosen at the edges: 39 ends the unbroken row, 40 is the gap and 41 the single number after
    // it.
    const std::pair<int, ErrorCode> cases[] = {
        {0, ErrorCode::NoError},        {3, ErrorCode::UpdateRequired},
        {19, ErrorCode::NotEnoughGold}, {39, ErrorCode::UnknownDiscount},
        {40, ErrorCode::UnknownError},  {41, ErrorCode::BadPlayerName},
        {60, ErrorCode::UnknownError},  {1000, ErrorCode::UnknownError},
        {-1, ErrorCode::UnknownError},  {9999, ErrorCode::InternalServerError},
    };
    for (auto [status, code] : cases) {
        EXPECT_EQ(ResponseStatusToErrorCode(static_cast<ResponseStatus>(status)), code) << status;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
