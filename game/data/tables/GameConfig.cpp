#include "game/data/tables/GameConfig.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

const GameConfig::Links& GameConfig::TheLinks()
{
    static const Links links = ContentFile("data/links.json").Read<Links>();
    return links;
}

GameConfig::Switches& GameConfig::Downloaded()
{
    static ProcessState<Switches> switches;
    return *switches;
}

void GameConfig::Links::Describe(Fields& fields)
{
    fields("facebook", &Links::FacebookHttpUrl)("facebookApp", &Links::FacebookUrl)("twitter", &Links::TwitterUrl)(
        "instagram", &Links::InstagramUrl)("youtube", &Links::YoutubeChannelUrl)("spotify", &Links::SpotifyUrl)(
        "spotifyApp", &Links::SpotifyAppUrl)("maker", &Links::OrvanneUrl)("help", &Links::OndraluneFaqUrl)(
        "privacy", &Links::PrivacyPolicyUrl)("terms", &Links::TermsOfServiceUrl)("store", &Links::StoreUrl)(
        "leaderboard", &Links::LeaderboardId);
}

} // namespace Orvanne::Kestrune
