/*
 * Joins the session to the game's windows in both directions. The session calls the overrides, and
 * those that return a Task let it wait until a question is answered or an introduction is over.
 * The subscriptions work the other way and react to events of the interface, the loop, the player
 * and the match for as long as they are held.
 */
#pragma once

#include "engine/runtime/Event.h"
#include "game/session/ISessionScreens.h"
#include "game/ui/meta/WindowAnalytics.h"

namespace Orvanne::Kestrune {

/// What the session shows, by the game's own screens and windows.
class GameScreens final : public ISessionScreens
{
public:
    // Also installs the advert screens and the offer wall as current services.
    GameScreens();

    void ShowLoading(std::string_view operation) override;
    void HideLoading() override;
    // Done at once when the player has switched the warning off.
    Task<> TellOfWeakDevice() override;
    Task<> TellOfWrongPassword() override;
    Task<> AskForLanguage() override;
    Task<> AskForPrivacy() override;
    Task<ReplayTypeDialogResult> AskForReplay(std::shared_ptr<Record> record) override;
    Task<AccountLinkResult> AskForAccount(std::string cloudName, std::string localName) override;
    // True for Yes, false for No.
    Task<bool> AskToLink(std::string userName) override;
    Task<AccountLinkResult> AskForLinkedAccount(std::string authType, std::string linkedName,
                                                std::string currentName) override;
    void ShowAccounts() override;
    void ShowCharacterCreation() override;
    void ShowMainScreen() override;
    bool IsMainScreenShown() const override;
    void ShowError(ErrorCode code, const std::string& message) override;
    void ShowLoadingError(ErrorCode code, const std::string& message) override;
    void ShowRecordingError(ErrorCode code, const std::string& message) override;
    Task<> ShowPreMatch(const std::shared_ptr<MatchInfo>& match) override;
    void ShowMatch(const std::shared_ptr<MatchInfo>& match) override;
    void ShowMatchResult(const MatchEndEventArgs& result) override;

private:
    // Its handler points to this object, so it must not outlive it.
    Subscription _errors;
    Subscription _exit;
    Subscription _recordings;
    Subscription _slowLoading;
    Subscription _leftWhileLoading;
    Subscription _quitWhileLoading;
    Subscription _purchases;
    Subscription _matchBegins;
    Subscription _matchEnds;
    WindowAnalytics _analytics;
};

} // namespace Orvanne::Kestrune
