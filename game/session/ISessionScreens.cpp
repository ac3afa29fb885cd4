/*
 * Gives the answers of a session without screens: after a log-out or a match the session
 * controller is sent straight on, and an error becomes a warning in the engine's log.
 */
#include "game/session/ISessionScreens.h"

#include "engine/data/EnumNames.h"
#include "engine/runtime/EngineLog.h"
#include "game/backend/BackendManager.h"
#include "game/session/SessionController.h"
#include "game/terms/ErrorCode.h"

namespace Orvanne::Kestrune {

void ISessionScreens::ShowAccounts()
{
    Grid::SEC()->StartWithAutoLogin(BackendManager::CurrentServerId());
}

void ISessionScreens::ShowError(ErrorCode code, const std::string& message)
{
    EngineLog::Warning("[Session] " + EnumName(code) + ": " + message);
}

void ISessionScreens::ShowMatchResult(const MatchEndEventArgs&)
{
    Grid::SEC()->ReturnToClub();
}

} // namespace Orvanne::Kestrune
