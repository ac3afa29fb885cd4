/*
 * Lets an advert count only if 10'000 have passed since the last and fewer than 100 have counted
 * today; a refused one changes neither number.
 */
#include "server/functions/Adverts.h"

#include "server/functions/Call.h"

namespace Orvanne::Kestrune {

void CountAdvert(Call& call)
{
    constexpr int64_t shortest = 10'000;
    constexpr int mostInADay = 100;
    PlayerNotes& notes = call.Notes();
    notes.BeginDay(call.Now);
    // After one at 50'000 the next counts from 60'000 on.
    if (call.Now < notes.LastAdvertTime + shortest || notes.AdvertsToday >= mostInADay) {
        throw Refusal(ResponseStatus::DailyRewardNotAvailable, "No advert was watched in this time");
    }
    notes.LastAdvertTime = call.Now;
    ++notes.AdvertsToday;
}

} // namespace Orvanne::Kestrune
