/*
 * Plays a sponsor's film for each request and ends when the advert screen does; the count of films
 * played lies in the preferences.
 */
#include "game/ads/HouseAdverts.h"

#include "game/ads/AdvertScreen.h"
#include "game/ads/Sponsor.h"
#include "game/core/UserPreferences.h"

namespace Orvanne::Kestrune {

namespace {

/// One after the other, also after the game was closed.
const Sponsor& Next()
{
    constexpr const char* key = "AdvertFilm";
    std::vector<const Sponsor*> films;
    for (const Sponsor& sponsor : Sponsor::All()) {
        if (sponsor.HasFilm) {
            films.push_back(&sponsor);
        }
    }
    int turn = UserPreferences::GetInt(key, 0);
    // Saved before the film starts, so one that was broken off isn't repeated.
    UserPreferences::SetInt(key, turn + 1);
    UserPreferences::Save();
    // With 3 films, turn 4 plays index 1.
    return *films.at(static_cast<size_t>(std::max(turn, 0)) % films.size());
}

} // namespace

Task<> HouseAdverts::ShowAdsAsync(std::string)
{
    Task<> watching = AdvertScreen::Show(Next());
    co_await watching;
}

} // namespace Orvanne::Kestrune
