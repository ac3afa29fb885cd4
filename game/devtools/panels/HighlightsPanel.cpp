/*
 * Fetches recorded matches from the server and lists them in a chosen order, so that any of them
 * can be watched again. Fetch fills _found when its button is pressed; List then sorts that list
 * in place by the key PlaceOf gives and writes a row for each match. Picking a row hands the
 * record's URL to the session controller, which plays it. Outside the club nothing is listed, so
 * neither the request nor a replay can be started from there.
 */
#include "engine/data/DateTime.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/session/SessionController.h"
#include "services/cloud/CloudClient.h"

#include <algorithm>

namespace Orvanne::Kestrune {
namespace {

struct Highlight
{
    struct Match
    {
        int BottomScore = 0;
        int TopScore = 0;
        std::string BottomName;
        std::string TopName;

        static void Describe(Fields& fields)
        {
            fields("BottomScore", &Match::BottomScore)("TopScore", &Match::TopScore);
            fields("BottomName", &Match::BottomName)("TopName", &Match::TopName);
        }
    };
    Match Data;
    int BottomElo = 0;
    int TopElo = 0;
    int Rating = 0;
    int64_t Timestamp = 0;
    std::string RecordUrl;

    static void Describe(Fields& fields)
    {
        fields("Data", &Highlight::Data)("BottomElo", &Highlight::BottomElo)("TopElo", &Highlight::TopElo);
        fields("Rating", &Highlight::Rating)("Timestamp", &Highlight::Timestamp)("RecordUrl", &Highlight::RecordUrl);
    }
};

enum class Order
{
    Newest,
    Oldest,
    Best,
    Worst,
    Strongest,
    Weakest
};

// A key for an ascending sort, so the orders that want the largest first return the negative. With
// Best, ratings of 900 and 700 become -900 and -700, and the 900 comes first.
int64_t PlaceOf(const Highlight& highlight, Order order)
{
    // Held in 64 bits, so that even the lowest int can be negated without overflow.
    int64_t rating = highlight.Rating;
    int64_t strength = highlight.BottomElo + highlight.TopElo;
    switch (order) {
    case Order::Newest:
        return -highlight.Timestamp;
    case Order::Oldest:
        return highlight.Timestamp;
    case Order::Best:
        return -rating;
    case Order::Worst:
        return rating;
    case Order::Strongest:
        return -strength;
    case Order::Weakest:
        // Leaves the switch for the return below it, so that the function ends in a return
        // whatever value comes in.
        break;
    }
    return strength;
}

/// The best matches of everybody, as the server keeps them.
class HighlightsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        if (!IsInClub(rows)) {
            return;
        }
        rows.Button("Ask the server", [this] { return Fetch(); });
        rows.Choice("First", _order);
        // Sorted anew at every listing, so a change of _order or a new answer needs no handling of
        // its own. Being stable, it leaves matches with equal keys in the order they had before.
        std::ranges::stable_sort(_found, {}, [this](const Highlight& highlight) { return PlaceOf(highlight, _order); });
        for (const Highlight& highlight : _found) {
            const Highlight::Match& match = highlight.Data;
            std::string players =
                Format("{0} ({1}) – {2} ({3})", match.BottomName, highlight.BottomElo, match.TopName, highlight.TopElo);
            std::string result = Format("{0}:{1}  {2}  {3:dd MMM}", match.BottomScore, match.TopScore, highlight.Rating,
                                        DateTime::FromMilliseconds(highlight.Timestamp));
            if (rows.Entry(players, result)) {
                Grid::SEC()->WatchReplay(highlight.RecordUrl);
            }
        }
    }

    Task<> Fetch()
    {
        Task<Json> asking = CloudClient::Current().Call("GetHighlights", {});
        Json answer = co_await asking;
        // Replaced only after the answer has arrived and been converted; until then List goes on
        // showing the former matches.
        _found = FromJson<std::vector<Highlight>>(answer);
    }

    Order _order = Order::Newest;
    std::vector<Highlight> _found;
};

const DeveloperPanelType<HighlightsPanel> highlightsPanelType("Recordings", "Highlights");

} // namespace
} // namespace Orvanne::Kestrune
