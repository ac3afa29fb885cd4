/*
 * Names the subjects of telemetry; as the names themselves are sent, renaming an entry or changing
 * its capitals changes what is reported.
 */
#pragma once

#include "engine/data/EnumNames.h"

namespace Orvanne::Kestrune {

/// What telemetry is told about. The names are sent as they stand.
enum class LogEvent
{
    // No entry has a number of its own, so one put in the middle shifts the values of those after
    // it.
    none, ui, init, scene, leagueMatch, trainingMatch, replayMatch, freeMatch, file, fileReplay, fileAC, fileACLog,
    AIProfile, ACLS, fileACLS, fps, character, backendLatency, server, error, newUI, engineException, fileACREF,
    currency, ads, serverMatch, facebook, tutorial, userFiles, fullScreenBlocker, preMatch, logging, spentCredits,
    purchase, clan, fileSize, acquireCredits, BackendRetry, rate, offer, spendSkillPoints, devFeatures, friendlyMatch,
    quickMatch, levelUp, leagueEnd, hint, tryRacket, discount, iapDiscount, uiScreen, offerWall, challengeMatch,
    leaderboard, watchHighlight, nameTaken, setName, tournamentMatch, mainMenu, config, session, loadScenes,
    renderTrophy, tournament, eSportsMatch
};

} // namespace Orvanne::Kestrune
