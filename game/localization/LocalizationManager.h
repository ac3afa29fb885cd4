#pragma once

#include "engine/data/Format.h"
#include "engine/ui/text/AuthoredTexts.h"
#include "engine/ui/text/Markup.h"
#include "game/localization/Language.h"
#include "game/terms/InputType.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

enum class ErrorCode : int32_t;

/// The texts of the game by their keys, in the player's language. `content/localization/README.md` tells how they are
/// written.
///
///     label.SetText(LocalizationManager::Format("general.level.format", 7));
class LocalizationManager
{
public:
    /// Listeners read their texts again. Labels that have a key do so by themselves.
    static inline StaticEvent<>& LanguageChanged = AuthoredTexts::Changed;

    /// A key without a text is reported. It comes in English then, or stands for itself with a mark.
    static std::string Text(std::string_view key) { return TextEx(key, true); }
    /// `checkExistence`: report a missing text.
    static std::string TextEx(std::string_view key, bool checkExistence);
    template <class... Values>
    static std::string Format(std::string_view key, const Values&... values)
    {
        return Orvanne::Format(Text(key), values...);
    }
    /// For texts with pictures or styles among their values. Names and other plain values stay letters.
    template <class... Values>
    static Markup FormatMarkup(std::string_view key, const Values&... values)
    {
        return Markup::Format(Text(key), values...);
    }
    /// As warnings over the court stand out, in the words that fit how the game is controlled.
    static Markup TextWithAlertStyle(std::string_view key) { return WithAlertStyle(TextForInput(key)); }
    template <class... Values>
    static Markup FormatWithAlertStyle(std::string_view key, const Values&... values)
    {
        return WithAlertStyle(FormatMarkup(key, values...));
    }

    /// Of these keys the one that fits how the game is controlled. Those for keyboard and gamepad may be empty: the
    /// first one counts then.
    static std::string_view KeyForInput(std::string_view touch, std::string_view keyboard,
                                        std::string_view gamepad = {});
    /// The text of `key`; with a gamepad in hand that of `key.gamepad`, with pictures of its buttons, and at a keyboard
    /// that of `key.keyboard`, when there is one. Labels that have a key do so by themselves.
    static Markup TextForInput(std::string_view key);

    // Numbers and what is counted.

    /// "1 284", "−3".
    static std::string Number(int64_t value);
    /// "weeks" of "3 weeks", for the prefix "datetime.week".
    static std::string Count(std::string_view keyPrefix, int count);
    static std::string GetKeyForCount(Language language, std::string_view keyPrefix, int count);
    /// "th" of "4th".
    static std::string GetOrdinalSuffix(int number);
    /// "3 weeks"; nothing below one.
    static std::string TimeSpan(int64_t milliseconds);
    /// "40 coins + 2 gems"; nothing for nothing.
    static std::string RewardToString(int coins, int premiumCoins);

    // Errors. Each says what happened, what that means for the player, and what to do.

    static std::string Text(ErrorCode errorCode);
    static std::string Title(ErrorCode errorCode);
    static std::string GetErrorDescription(ErrorCode errorCode);
    /// What stands on the button.
    static std::string GetErrorAction(ErrorCode errorCode);

    // The language. The first time it is the stored one, or that of the device.

    static Language CurrentLanguage();
    /// `isKept`: also for the next start.
    static void SetCurrentLanguage(Language language, bool isKept = true);
    static std::string CurrentLanguageSuffix() { return LanguageToString(CurrentLanguage()); }
    static Language GetDefaultLanguage();
    /// Takes the stored one, if there is any.
    static void LoadSettings();
    /// "DE" and the like; English for a code that nobody knows.
    static Language StringToLanguage(std::string_view internalCode);
    static std::string LanguageToString(Language language);

    /// Reads the texts now instead of when the first one is asked for, and lets screens find them.
    static void Init();

private:
    static Markup WithAlertStyle(const Markup& text) { return Markup("<style=alert>" + text.Source() + "</style>"); }
};

} // namespace Orvanne::Kestrune
