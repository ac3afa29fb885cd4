/*
 * Opens a window on the days listed in the links config and tells analytics how the player answers
 * it. The idle offer calls TryShow, which compares today's local date with that list and with the
 * day kept in the preferences, so that a second call on the same day opens nothing. Watching logs
 * 1 and opens the browser; closing logs 0. Both then close the window.
 */
#include "game/ui/meta/TieBreakEventWindow.h"

#include "game/analytics/AnalyticsSystem.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/tables/GameConfig.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/IdleOffer.h"
#include "services/Browser.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TieBreakEventWindow> tieBreakEventWindowType;
const IdleOffer tieBreakOffer(IdleTurn::Hints, [] { return TieBreakEventWindow::TryShow(); });

constexpr const char* lastDay = "TieBreakCheck";

void Tell(bool isWatched)
{
    AnalyticsSystem::LogAppEvent("TBEVAnnouncement", {{"value", isWatched ? 1 : 0}});
}

} // namespace

void TieBreakEventWindow::Describe(Fields& fields)
{
    using Me = TieBreakEventWindow;
    UIWindow::Describe(fields);
    fields("OnWatchClicked", &Me::OnWatchClicked)("OnCloseClicked", &Me::OnCloseClicked);
}

bool TieBreakEventWindow::TryShow()
{
    const std::vector<std::string>& days = GameConfig::TheLinks().TieBreakDays;
    if (days.empty()) {
        return false;
    }
    // The list is compared as text, so its entries need this very form: with "MM" and "dd", a
    // month 3 is "03", and an entry with a bare "3" is never found.
    std::string today = TimeUtility::UnixTimestampToLocal(TimeUtility::UnixTimeStampNow()).ToText("yyyy-MM-dd");
    if (std::find(days.begin(), days.end(), today) == days.end() || UserPreferences::GetString(lastDay, "") == today) {
        return false;
    }
    // Kept before the window opens, so the day counts as told even if the player never answers.
    UserPreferences::SetString(lastDay, today);
    UserPreferences::Save();
    UIManager::Open<TieBreakEventWindow>();
    return true;
}

void TieBreakEventWindow::OnWatchClicked()
{
    Tell(true);
    Browser::Current().Open(GameConfig::TheLinks().TieBreakUrl);
    Close(nullptr);
}

void TieBreakEventWindow::OnCloseClicked()
{
    Tell(false);
    Close(nullptr);
}

void TieBreakEventWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    // Going back counts as closing and logs 0 too.
    args.IsHandled = true;
    OnCloseClicked();
}

} // namespace Orvanne::Kestrune
