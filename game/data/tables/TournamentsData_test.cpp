/*
 * Checks how an authored calendar is repeated year after year. The test fills its own tables with
 * tournaments and dates, generates up to a year, then looks entries up by id and compares their
 * dates as text. Tournaments and authored entries go in before the generation, which works from
 * both.
 */
#include "game/data/tables/TournamentsData.h"

#include "engine/data/DateTime.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

class TournamentsDataTest : public testing::Test
{
protected:
    TournamentsData data;

    std::shared_ptr<const TournamentInfo> AddTournament(std::string id, bool isUnlimited = false)
    {
        auto tournament = std::make_shared<TournamentInfo>();
        tournament->Id = std::move(id);
        tournament->IsUnlimited = isUnlimited;
        return data.Tournaments.emplace_back(std::move(tournament));
    }
    // The id takes its year from the start, not the announcement: announced on 2020-12-20 and
    // started on 2021-01-05, "newyear" belongs to 2021.
    void Author(std::shared_ptr<const TournamentInfo> tournament, DateTime announce, DateTime start, DateTime end)
    {
        TournamentScheduleRecord record{"", tournament, announce.Milliseconds(), start.Milliseconds(),
                                        end.Milliseconds()};
        record.Id = TournamentsData::IdOf(record, start.Year());
        data.OriginalSchedule.push_back(std::make_shared<TournamentScheduleRecord>(record));
    }
    std::string Dates(std::string_view id) const
    {
        auto record = data.FindScheduledTournament(id);
        auto day = [](int64_t time) { return DateTime::FromMilliseconds(time).ToText("yyyy-MM-dd"); };
        return record ? day(record->AnnounceTime) + " " + day(record->StartTime) + " " + day(record->EndTime) : "none";
    }
};

TEST_F(TournamentsDataTest, RepeatsTheLatestDatesInEveryLaterYear)
{
    auto spring = AddTournament("spring");
    Author(spring, {2021, 3, 1}, {2021, 3, 10}, {2021, 3, 20});
    // Both dates stay in the calendar of 2021, but only this later one is repeated, so 2023 has
    // spring202304 and 2022 has no spring202203.
    Author(spring, {2021, 4, 1}, {2021, 4, 10}, {2021, 4, 20});
    Author(AddTournament("newyear"), {2020, 12, 20}, {2021, 1, 5}, {2021, 1, 12});
    Author(AddTournament("late"), {2021, 12, 20}, {2021, 12, 28}, {2022, 1, 3});
    Author(AddTournament("young"), {2024, 5, 1}, {2024, 5, 10}, {2024, 5, 20});
    Author(AddTournament("cup", true), {2021, 6, 1}, {2021, 6, 10}, {2021, 6, 20});
    data.GenerateTournamentsIfNecessary(2023);

    struct Case
    {
        const char* id;
        const char* dates;
    };
    for (const Case& test : {
             Case{"spring202103", "2021-03-01 2021-03-10 2021-03-20"},
             {"spring202203", "none"},
             {"spring202304", "2023-04-01 2023-04-10 2023-04-20"},
             {"newyear202201", "2021-12-20 2022-01-05 2022-01-12"},
             {"late202212", "2022-12-20 2022-12-28 2023-01-03"},
             {"young202305", "none"},
             {"young202405", "2024-05-01 2024-05-10 2024-05-20"},
             {"cup202206", "none"},
             {"cup_u", "none"},
         }) {
        EXPECT_EQ(Dates(test.id), test.dates) << test.id;
    }
    // Five tournaments were added; "cup" is unlimited and gets no entry, which leaves four.
    EXPECT_EQ(data.UnlockableTournamentsCount(), 4);
    EXPECT_TRUE(data.FindScheduledTournament("spring_u")->IsVisible(DateTime(2090, 1, 1).Milliseconds()));

    auto held = data.FindScheduledTournament("spring202304");
    size_t count = data.Schedule().size();
    data.GenerateTournamentsIfNecessary(2024);
    data.GenerateTournamentsIfNecessary(2024);
    // For 2024 come spring, newyear and late, while young already has its authored entry there.
    // The second call for the same year adds nothing.
    EXPECT_EQ(data.Schedule().size(), count + 3);
    // Shared pointers compare by address, so an equal copy of the record would not pass.
    EXPECT_EQ(data.FindScheduledTournament("spring202304"), held);
}

} // namespace
} // namespace Orvanne::Kestrune
