/*
 * Checks which characters names may hold and how texts are digested.
 */
#include "game/core/CharSetHelper.h"
#include "game/core/CryptographyUtility.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(CharSetHelper, AllowsNamesInTheirOwnScripts)
{
    CharSet allowed = CharSetHelper::CreatWhiteList();
    for (char32_t symbol : std::u32string_view(U"Aź_ .9Жガあ庭龍\U00020B9F한नا")) {
        EXPECT_EQ(allowed.Contains(symbol), symbol != U'ź') << static_cast<uint32_t>(symbol);
    }
    // U+0B9F is what 16 bits keep of the allowed U+20B9F: a set that cut its symbols would let it
    // in.
    for (char32_t symbol : std::u32string_view(U"!~\n\u0B9F\U0001F3BE")) {
        EXPECT_FALSE(allowed.Contains(symbol)) << static_cast<uint32_t>(symbol);
    }
}

TEST(CryptographyUtility, DigestsTexts)
{
    EXPECT_EQ(CryptographyUtility::Md5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    // The hash code is the digest's first four bytes, highest first.
    EXPECT_EQ(CryptographyUtility::GetHashCode("message digest"), static_cast<int32_t>(0xf96b697d));
    // é becomes one question mark, the ball two, one for each UTF-16 unit.
    EXPECT_EQ(CryptographyUtility::Md5("é🎾"), CryptographyUtility::Md5("???"));
}

} // namespace
} // namespace Orvanne::Kestrune
