/*
 * Sets `LC_ALL` to one locale after another and compares language, region, currency code and
 * symbol with what ICU should make of it.
 */
#include "services/PreciseLocaleController.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(PreciseLocaleController, ReadsTheEnvironment)
{
    struct Case
    {
        const char* locale;
        const char* id;
        const char* currency;
        const char* symbol;
    };
    for (const Case& c : {
             Case{"de_DE.UTF-8", "de_DE", "EUR", "€"},
             Case{"en_GB", "en_GB", "GBP", "£"},
             Case{"zh_TW.UTF-8", "zh_TW", "TWD", "$"},
             Case{"fr", "fr_FR", "EUR", "€"},
             Case{"C.UTF-8", "en_US", "USD", "$"},
             Case{"", "en_US", "USD", "$"},
         }) {
        setenv("LC_ALL", c.locale, 1);
        // The row with an empty `LC_ALL` falls through to these two; left set, the machine's own
        // language would decide it.
        unsetenv("LC_MESSAGES");
        unsetenv("LANG");
        PreciseLocaleController device;
        EXPECT_EQ(device.LanguageId(), c.id) << c.locale;
        EXPECT_EQ(device.CurrencyCode(), c.currency) << c.locale;
        EXPECT_EQ(device.CurrencySymbol(), c.symbol) << c.locale;
    }
    // The environment belongs to the whole process, so later tests would otherwise see the last
    // row.
    unsetenv("LC_ALL");
}

} // namespace
} // namespace Orvanne::Kestrune
