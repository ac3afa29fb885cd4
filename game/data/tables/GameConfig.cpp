/*
 * Holds three shared objects behind functions, each created at the first call: the links, the
 * downloaded switches and the developer's schedule. The links are read from their file and stay
 * constant; the other two begin with the defaults of their types and are handed out for writing,
 * so that callers see each other's changes.
 */
#include "game/data/tables/GameConfig.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

const GameConfig::Links& GameConfig::TheLinks()
{
    // Read once, at the first call. If reading throws, the static stays uninitialized and the next
    // call reads again.
    static const Links links = ContentFile("data/links.json").Read<Links>();
    return links;
}

GameConfig::Switches& GameConfig::Downloaded()
{
    static ProcessState<Switches> switches;
    return *switches;
}

GameConfig::DeveloperSchedule& GameConfig::Developer()
{
    static ProcessState<DeveloperSchedule> schedule;
    return *schedule;
}

void GameConfig::Links::Describe(Fields& fields)
{
    fields("facebook", &Links::FacebookHttpUrl);
    fields("facebookApp", &Links::FacebookUrl);
    fields("twitter", &Links::TwitterUrl);
    fields("instagram", &Links::InstagramUrl);
    fields("youtube", &Links::YoutubeChannelUrl);
    fields("spotify", &Links::SpotifyUrl);
    fields("spotifyApp", &Links::SpotifyAppUrl);
    fields("maker", &Links::OrvanneUrl);
    fields("help", &Links::OndraluneFaqUrl);
    fields("forum", &Links::ForumUrl);
    fields("privacy", &Links::PrivacyPolicyUrl);
    fields("terms", &Links::TermsOfServiceUrl);
    fields("store", &Links::StoreUrl);
    fields("leaderboard", &Links::LeaderboardId);
    fields("tieBreaks", &Links::TieBreakUrl);
    fields("tieBreakDays", &Links::TieBreakDays);
}

} // namespace Orvanne::Kestrune
