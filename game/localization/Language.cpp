/*
 * Holds the table of languages, built on the first call and handed out as a view, which stays good
 * because the vector is static.
 */
#include "game/localization/Language.h"

namespace Orvanne::Kestrune {

std::span<const LanguageInfo> AllLanguages()
{
    // GetDefaultLanguage takes the first row that fits, so order matters there too: "en" alone
    // gives EnglishUS, whose row stands before EnglishGB.
    static const std::vector<LanguageInfo> languages = {
        {Language::EnglishUS, "English (US)", "EN", "en_US", "en", {"US"}},
        {Language::EnglishGB, "English (GB)", "GB", "en_GB", "en", {"GB"}},
        {Language::German, "Deutsch", "DE", "de_DE", "de", {"DE"}},
        {Language::SpanishES, "Español", "ES", "es_ES", "es", {"ES", "AR"}},
        {Language::Portuguese, "Português", "BR", "pt_BR", "pt", {"PT", "BR"}},
        {Language::Italian, "Italiano", "IT", "it_IT", "it", {"IT"}},
        {Language::French, "Français", "FR", "fr_FR", "fr", {"FR"}},
        {Language::Russian, "Русский", "RU", "ru_RU", "ru", {"RU"}},
        {Language::Japanese, "日本語", "JA", "ja_JP", "ja", {"JP"}},
        {Language::Korean, "한국어", "KO", "ko_KR", "ko", {"KR"}},
        {Language::ChineseTW, "繁體中文(台灣)", "zh-rTW", "zh_TW", "zh", {"TW", "HK", "MO"}},
    };
    return languages;
}

} // namespace Orvanne::Kestrune
