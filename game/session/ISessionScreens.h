#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"
#include "game/backend/ProfileInfo.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

enum class ErrorCode : int32_t;
class MatchInfo;
class Record;
struct MatchEndEventArgs;

enum class AccountLinkResult
{
    Keep,
    Switch,
    Cancel
};
enum class ReplayTypeDialogResult
{
    Highlights,
    MatchReview,
    Cancel
};

/// What the player sees while the game loads, around a match, and when something fails. The session says when, the
/// screens say how. This one has none, and answers as a patient player would.
class ISessionScreens : public CurrentService<ISessionScreens>
{
public:
    virtual ~ISessionScreens() = default;

    // From the icon to the club.

    /// `operation`: the key of a text, "loading.login". Again at each change.
    virtual void ShowLoading(std::string_view operation) {}
    virtual void HideLoading() {}
    /// The game may not run well here. He goes on all the same, or ends it.
    virtual Task<> TellOfWeakDevice() { return CompletedTask<void>(); }
    /// Only when he never chose one.
    virtual Task<> AskForLanguage() { return CompletedTask<void>(); }
    virtual Task<> AskForPrivacy() { return CompletedTask<void>(); }
    /// He goes on as this device's own player.
    virtual Task<> TellOfWrongPassword() { return CompletedTask<void>(); }
    /// Two accounts are his: the one of this device and the one that follows him.
    virtual Task<AccountLinkResult> AskForAccount(std::string cloudName, std::string localName)
    {
        return CompletedTask<AccountLinkResult>(AccountLinkResult::Keep);
    }
    /// Somebody else is signed in to the platform now. True gives him this player.
    virtual Task<bool> AskToLink(std::string userName) { return CompletedTask<bool>(true); }
    /// The platform's account has another player. `authType`: of the account, "gpgames".
    virtual Task<AccountLinkResult> AskForLinkedAccount(std::string authType, std::string linkedName,
                                                        std::string currentName)
    {
        return CompletedTask<AccountLinkResult>(AccountLinkResult::Cancel);
    }
    /// Somebody has logged out: as whom does he go on? This one says: as this device's own player.
    virtual void ShowAccounts();
    /// He has no body and no name yet.
    virtual void ShowCharacterCreation() { ShowMainScreen(); }
    virtual void ShowMainScreen() {}
    virtual bool IsMainScreenShown() const { return false; }

    // Something has failed. The first leaves the game where it was; from the second the only way on is
    // `SessionController::ReloadGame`.

    virtual void ShowError(ErrorCode code, const std::string& message);
    virtual void ShowLoadingError(ErrorCode code, const std::string& message) { ShowError(code, message); }

    /// A match that he wanted to see again is damaged or gone.
    virtual void ShowRecordingError(ErrorCode code, const std::string& message) { ShowError(code, message); }

    // Around a match.

    /// What he wants to see of a match of his own.
    virtual Task<ReplayTypeDialogResult> AskForReplay(std::shared_ptr<Record> record)
    {
        return CompletedTask<ReplayTypeDialogResult>(ReplayTypeDialogResult::Highlights);
    }
    /// Both players are introduced. The match begins when the task ends; `Judge` and characters are ready.
    virtual Task<> ShowPreMatch(const std::shared_ptr<MatchInfo>& match) { return CompletedTask<void>(); }
    virtual void ShowMatch(const std::shared_ptr<MatchInfo>& match) {}
    /// Its result goes to the server meanwhile: `SessionController::MatchSaving` tells what it has brought. Whoever
    /// shows it calls `SessionController::ReturnToClub` at the end; this one goes there at once.
    virtual void ShowMatchResult(const MatchEndEventArgs& result);
};

} // namespace Orvanne::Kestrune
