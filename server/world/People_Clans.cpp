// Which clan each place of the world has, and what clans say of themselves.

#include "server/world/People.h"

#include <numeric>
#include <set>

namespace Orvanne::Kestrune {

namespace {

// Caps only those who follow a friend: a clan of 39 still takes one, a clan of 40 does not.
// Whoever chooses for himself is held back by the wished size instead.
constexpr int MostMembers = 40;

// What a clan aims at, drawn from its name alone, so reordering the tables does not change it.
struct Wish
{
    /// Of members.
    double Size = 0.0;
    // The rating it likes best; somebody 350 points away counts about 0.37 as much.
    double Rating = 0.0;
};

/// Everybody goes where people come from the same corner and are about as strong.
double Suits(const WorldTables::ClanGroup& clan, const Wish& wish, const Words& homes, std::optional<double> rating)
{
    auto isHere = [&clan](const std::string& home) {
        return std::find(clan.From.begin(), clan.From.end(), home) != clan.From.end();
    };
    // The first home of a flag counts more than its others: if only the second is among the
    // clan's, the liking is 4, not 12. Strangers keep 0.001 instead of zero, so they can still
    // land there when nothing closer has room.
    double liking = clan.From.empty()                                 ? 1.0
                    : isHere(homes.front())                           ? 12.0
                    : std::any_of(homes.begin(), homes.end(), isHere) ? 4.0
                                                                      : 0.001;
    // Without a rating the strength counts 0.3 for every clan, so only the homes decide.
    return liking * (rating ? std::exp(-std::abs(*rating - wish.Rating) / 350.0) : 0.3);
}

} // namespace

// Works in two passes: founders first, so that each clan has its three, then the other places in
// order. It needs `_flags` filled, because the number of places comes from there. A clan's number
// is its position in the tables, and names, groups and wishes are all indexed by it.
void People::SettleClans()
{
    std::vector<Wish> wishes;
    for (const WorldTables::ClanGroup& group : _tables.Clans.Clans) {
        for (const std::string& name : group.Names) {
            Fate fate(name);
            _clanNames.push_back(name);
            // Points into `_tables`, which is const and lives as long as this object.
            _clanGroups.push_back(&group);
            // A draw of 0.5 gives about 22 members and a rating near 2185: the power 1.4 makes
            // strong clans rarer.
            wishes.push_back(
                {3.0 + 36.0 * std::pow(fate("size"), 0.9), 1200.0 + 2600.0 * std::pow(fate("strength"), 1.4)});
        }
    }
    auto suits = [&](size_t clan, int place, std::optional<double> rating) {
        return Suits(*_clanGroups[clan], wishes[clan], _flags[static_cast<size_t>(place)]->Homes, rating);
    };
    _clans.assign(_flags.size(), std::nullopt);

    // Three who stay found each clan; those that are for people from one corner choose first.
    constexpr double strongEnough = 1100.0;
    // Places that keep a rating above 1100. Whoever founds a clan is taken out, so after the
    // founding it holds the strong ones still without a clan.
    std::set<int> founders;
    for (int place = 0; place < CountPlaces(); ++place) {
        if (RatingOfPlace(place).value_or(0.0) > strongEnough) {
            founders.insert(place);
        }
    }
    std::vector<size_t> order(wishes.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_partition(order.begin(), order.end(), [this](size_t clan) { return !_clanGroups[clan]->From.empty(); });
    for (size_t clan : order) {
        std::vector<std::pair<double, int>> best;
        for (int place : founders) {
            // Negative, so that the best suited sort first; equal ones go by the lower place.
            best.emplace_back(-suits(clan, place, RatingOfPlace(place)), place);
        }
        // Needs three founders left for every clan, so the tables may not have more clans than a
        // third of the strong places.
        std::partial_sort(best.begin(), best.begin() + 3, best.end());
        for (size_t i = 0; i < 3; ++i) {
            _clans[static_cast<size_t>(best[i].second)] = static_cast<int>(clan);
            founders.erase(best[i].second);
        }
    }

    // The others go with a friend, or choose.
    std::vector<int> sizes(wishes.size(), 3);
    for (int place = 0; place < CountPlaces(); ++place) {
        Fate fate(place);
        // A reference into `_clans`: a choice made here is seen at once by friends who come later
        // in the loop.
        std::optional<int>& chosen = _clans[static_cast<size_t>(place)];
        std::optional<double> rating = RatingOfPlace(place);
        // Left out are founders, places that keep a rating of 1100 or less, and whoever draws 0.55
        // or more.
        if (chosen || (rating && !founders.contains(place)) || fate("alone") >= 0.55) {
            continue;
        }
        for (int other : FriendsOf(place)) {
            std::optional<int> theirs = _clans[static_cast<size_t>(other)];
            // The first friend whose clan fits wins. Strength is left out, so a clan from anywhere
            // gives 0.3 and passes, while one from elsewhere gives 0.0003 and does not.
            if (!chosen && theirs && sizes[static_cast<size_t>(*theirs)] < MostMembers &&
                suits(static_cast<size_t>(*theirs), place, {}) > 0.1) {
                chosen = theirs;
            }
        }
        // A draw below 0.3 drops even the friend's clan and chooses anew.
        if (!chosen || fate("goes alone") < 0.3) {
            std::vector<double> sums;
            double sum = 0.0;
            for (size_t clan = 0; clan < wishes.size(); ++clan) {
                // A full clan adds nothing, so its sum equals the one before and the search passes
                // over it. Weights 2, 0, 3 give sums 2, 2, 5: a draw of 0.5 looks for 2.5 and
                // finds the third.
                sums.push_back(sum += suits(clan, place, rating) * std::max(wishes[clan].Size - sizes[clan], 0.0));
            }
            auto found = std::upper_bound(sums.begin(), sums.end(), fate("clan") * sum);
            // If no sum is greater, the search ends behind the last clan; this brings it back into
            // range.
            chosen = static_cast<int>(std::min(found - sums.begin(), std::ssize(sums) - 1));
        }
        ++sizes[static_cast<size_t>(*chosen)];
    }
}

const std::vector<std::string>& People::HomesOfClan(int clan) const
{
    return _clanGroups.at(static_cast<size_t>(clan))->From;
}

const std::string& People::HomeOf(std::string_view flag) const
{
    auto found = std::find_if(_tables.Flags.begin(), _tables.Flags.end(),
                              [flag](const WorldTables::Flag& known) { return known.Id == flag; });
    // An unknown flag gets the first home of the first flag, so the tables need at least one flag
    // with a home.
    return (found == _tables.Flags.end() ? _tables.Flags.front() : *found).Homes.front();
}

/// One or two sentences, in the language of its people or in English; every fifth clan says nothing.
std::string People::TextOfClan(int clan) const
{
    const Words& from = _clanGroups.at(static_cast<size_t>(clan))->From;
    const std::string& language = _tables.Names.Homes.at(from.empty() ? "us" : from.front()).Speaks;
    const auto& all = _tables.Clans.Texts;
    Fate fate(_clanNames[static_cast<size_t>(clan)]);
    auto found = all.find(language);
    // A language with only one or two sentences is used on a draw of 0.6 or more, otherwise
    // English speaks for the clan.
    bool isSpoken =
        found != all.end() && !found->second.We.empty() && (found->second.We.size() >= 3 || fate("english") >= 0.6);
    const WorldTables::ClanTexts& texts = isSpoken ? found->second : all.at("en");
    // Weights: nothing 2, one of the two 1 each, both 6.
    double said = fate("text") * 10.0;
    std::string text;
    // Below 2 nothing is said, from 2 to 3 only the first sentence, from 3 to 4 only the second,
    // and from 4 on both.
    if (said >= 2.0 && (said < 3.0 || said >= 4.0)) {
        text = PickOne(texts.We, fate("we"));
    }
    if (said >= 3.0) {
        // Decoded first, because "。" takes several bytes and must be compared as one letter.
        std::u32string last = DecodeText(text).substr(text.empty() ? 0 : DecodeText(text).size() - 1);
        bool isOpen = !last.empty() && last != U"." && last != U"!" && last != U"?" && last != U"。";
        // "We play" gets ". " before the next sentence, "We play!" just a space, and "。" nothing.
        text += (isOpen ? ". " : text.empty() || last == U"。" ? "" : " ") + PickOne(texts.You, fate("you"));
    }
    return text;
}

} // namespace Orvanne::Kestrune
