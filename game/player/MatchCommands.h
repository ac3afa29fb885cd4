#pragma once

#include "engine/runtime/Task.h"
#include "game/backend/MatchRequests.h"
#include "game/match/rules/JudgeEventArgs.h"

namespace Orvanne::Kestrune::Commands {

// A match, as the server sees it: it begins and costs something, and its result brings something.

/// `fixture`: of the league or tournament; a quick match gets its id. Fails when the server won't have it.
Task<> StartMatch(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture = nullptr);

/// It costs or brings something. Lessons do the first time.
bool IsKnownToServer(const MatchInfo& match);
/// A lesson that he has left brings nothing. One against somebody on his own device costs nothing, and counts.
bool IsSaved(const MatchEndEventArgs& result);
/// What it brought is in the profile when the task ends, and in the answer for whoever shows it. When it fails it can
/// be called again, and counts once; `PlayerController::Restore` does it too.
Task<SaveMatchResponse> SaveMatch(MatchEndEventArgs result);

/// At the start and after every point of a rated match: should the game end now, the next start tells the server how it
/// stood.
void NoteMatchState(const std::string& fixtureId, const Score& score);

/// A new one at the same level; the old one gives no prize.
Task<> ResetLeague();

} // namespace Orvanne::Kestrune::Commands
