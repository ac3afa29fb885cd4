/*
 * Turns a person of the world into the full profile that a player's client would show. Make copies
 * the plain facts, picks a style of play, sets the skill cards and the gear from it, and then
 * hands over to WriteHistory for statistics and past matches. Rating decides how far cards and
 * gear have come, while level and league decide what is open at all. What looks like chance is
 * drawn from a Fate made from the person's id and a key for each question, so the keys are part of
 * who somebody is.
 */
#include "server/world/PersonProfiles.h"

#include "engine/math/Math.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Appearance.h"
#include "game/data/rules/Ratings.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "server/world/PeopleKnowledge.h"

namespace Orvanne::Kestrune {

namespace {

// Cards start at level 1, so nobody's skill gets above level 9. Dress divides by this too, to turn
// upgrades into progress between 0 and 1.
constexpr int MostUpgrades = 8;

/// How many of those who could have an item have it.
double ShareOfOwners(const EquipmentItem& item)
{
    // An item without a rarity counts as common and gets 0.9. Ultimate items are asked about
    // first, whatever their rarity.
    constexpr int common = 1;
    return item.IsUltimate() ? 0.25 : item.Rarity && item.Rarity->Id > common ? 0.6 : 0.9;
}

} // namespace

PersonProfiles::PersonProfiles(People& people, const GameData& data, std::string agentAddress)
    : _people(people), _data(data), _agentAddress(std::move(agentAddress))
{
}

std::shared_ptr<PlayerData> PersonProfiles::Make(const Person& person, int day) const
{
    auto player = std::make_shared<PlayerData>();
    player->ID = person.Id;
    player->Name = person.Name;
    player->BalanceVersion = 2;
    player->EloRating = player->MaxEloRating = person.Rating;
    player->Level = person.Level;
    player->LeagueLevel = person.League;
    const WorldTables::Style& style = StyleOf(person);
    GiveSkills(*player, person, style);
    Dress(*player, person, style);
    player->RecalculateSkills();
    WriteHistory(*player, person, day);

    // People of one style and league share what their agents know.
    player->Agent.Style = style.Id;
    // Address and key are joined with nothing between them, so a separator has to come with one of
    // the two.
    player->Agent.PrimaryAcDataUrl = _agentAddress + PeopleKnowledge::KeyOf(style.Id, person.League, 1);
    player->Agent.SecondaryAcDataUrl = _agentAddress + PeopleKnowledge::KeyOf(style.Id, person.League, 2);
    player->Agent.AcVersion = GameConfig::AgentVersion;
    return player;
}

/// The first in a race whose speeds are the styles' weights: so a new league changes few people's style.
const WorldTables::Style& PersonProfiles::StyleOf(const Person& person) const
{
    // Each style's time is -ln(draw) / weight, and the shortest time wins, so a style's chance
    // grows with its weight. A draw of 0.5 with weight 2 takes 0.35; a draw of 0.8 with weight 1
    // takes 0.22 and wins. The tiny addend keeps the logarithm away from zero.
    Fate fate(person.Id);
    const WorldTables::Style* first = nullptr;
    double best = 0.0;
    for (const WorldTables::Style& style : _people.Tables().Styles) {
        double weight = style.WeightIn(person.League);
        double time = weight > 0.0 ? -std::log(fate(style.Id) + 1e-12) / weight : 0.0;
        if (weight > 0.0 && (!first || time < best)) {
            first = &style;
            best = time;
        }
    }
    // Needs at least one style with a weight above zero in this league, for nothing else sets the
    // pointer.
    return *first;
}

// Goes from the rating to the day on the life curve that has it, and from there to the upgrades of
// that day. The days he has really played don't matter here. The result is a fraction, at most 8.
double PersonProfiles::SkillUpgrades(const Person& person) const
{
    const LifeCurve& life = _people.Life();
    return std::min(life.SkillUpgrades(life.DayOf(person.Rating)), static_cast<double>(MostUpgrades));
}

/// Tilted by the style. His strength on court stays the same.
void PersonProfiles::GiveSkills(PlayerData& player, const Person& person, const WorldTables::Style& style) const
{
    // The style's numbers are tenths of an upgrade, and below a mean of 3 they count only in part.
    // With a mean of 1.5 a 20 tilts by 20 / 10 * 0.5 = 1.
    double mean = SkillUpgrades(person);
    auto tilt = [&](SkillPointType skill) {
        auto found = style.Skills.find(skill);
        return found == style.Skills.end() ? 0.0 : found->second / 10.0 * std::min(mean / 3.0, 1.0);
    };
    // The average tilt, weighted by each skill's share in percent. Taking it away below keeps the
    // weighted mean where it was, before rounding and limits.
    double middle = 0.0;
    for (const auto& skill : _data.Skills) {
        middle += PlayerDataUtility::GetShareOfSkill(skill->Type) * tilt(skill->Type) / 100.0;
    }
    for (const auto& skill : _data.Skills) {
        Brisquell::SkillCardInstance& card = player.Skills.GetCard(skill->Type);
        bool isUnlocked = skill->UnlockRequirements.PlayerLevel <= person.Level;
        double upgrades = isUnlocked ? std::nearbyint(mean + tilt(skill->Type) - middle) : 0.0;
        // With mean 1.5, tilt 1 and middle 0.25 the card gets 2 upgrades and level 3. Negative
        // upgrades and locked skills end at level 1.
        card.Level = Clamp(1 + static_cast<int>(upgrades), 1, std::min(card.MaxLevel(), 1 + MostUpgrades));
        card.CalculateCardsToMaxLevel();
    }
}

/// Not everybody has everything. He wears his favourites, else what was hardest to get.
void PersonProfiles::Dress(PlayerData& player, const Person& person, const WorldTables::Style& style) const
{
    Fate fate(person.Id);
    CharacterParams& look = player.PlayerCharacterParams;
    // Has to be set before the loop, which compares each item with this character's gender.
    look.Character = _data.GetCharacterOrDefault(person.Look);
    look.Flag = _data.FindFlag(person.Flag->Id);
    double progress = SkillUpgrades(person) / MostUpgrades;
    std::map<EquipmentType, std::tuple<bool, int, int>> best;
    for (const auto& item : _data.Equipment) {
        bool isOpen = item->UnlockRequirements.PlayerLevel <= person.Level &&
                      item->UnlockRequirements.LeagueLevel <= person.League &&
                      item->IsMatchingGender(look.Character->Gender);
        bool isOwned = item->DefaultCount > 0 || fate(std::to_string(item->Id)) < ShareOfOwners(*item);
        if (!isOpen || !isOwned) {
            continue;
        }
        bool isFavourite = std::find(style.Gear.begin(), style.Gear.end(), item->Id) != style.Gear.end();
        std::tuple value(isFavourite, item->UnlockRequirements.PlayerLevel, item->Id);
        // Tuples compare from the left: a favourite beats everything else, then the higher
        // required level, then the higher id. A better item takes over the slot from the one
        // before.
        if (auto [known, isNew] = best.try_emplace(item->Type, value); isNew || value > known->second) {
            known->second = value;
            CharacterParams::Item card = player.Inventory.GetCard(item);
            // Gear strays from his progress by a factor of 0.6 to 1.4. Progress 0.5 and a draw of
            // 0.5 give 0.5, so an item with 12 levels gets 1 + 5 = 6. Near full progress the share
            // can pass 1, hence the limit.
            double share = progress * (0.6 + 0.8 * fate("level of gear", item->Id));
            card->Level = Clamp(1 + static_cast<int>(share * (card->MaxLevel() - 1)), 1, card->MaxLevel());
            PlayerDataUtility::SlotOf(look, item->Type) = card;
        }
    }
    // Comes last because it paints what the loop has put into the slots.
    ColorClothes(player, person);
}

/// Those who have coloured their clothes wear their clan's colours, borrowed from some piece of gear.
void PersonProfiles::ColorClothes(PlayerData& player, const Person& person) const
{
    constexpr int firstLevel = 8;
    Fate fate(person.Id);
    CharacterParams& look = player.PlayerCharacterParams;
    bool isColored = person.Level >= firstLevel && fate("coloured") < 0.3;
    // Seeded with the clan's name, so all its members draw the same piece of gear. Whether
    // somebody has coloured clothes at all is still his own draw.
    Fate chosen = person.Clan ? Fate(_people.ClanNames()[static_cast<size_t>(*person.Clan)]) : fate;
    const EquipmentItem& colors = *PickOne(_data.Equipment, chosen("colours"));
    for (const CharacterParams::Item* worn : {&look.Top, &look.Bottom, &look.Shoes, &look.Headband, &look.Armband}) {
        // A slot for which he owns nothing is empty.
        if (Brisquell::EquipmentCardInstance* item = worn->get()) {
            item->IsColorUnlocked = isColored;
            item->PrimaryColor = isColored ? colors.DefaultMainColor : look.Character->GetPrimaryColor(*item);
            item->SecondaryColor = isColored ? colors.DefaultSecondColor : look.Character->GetSecondaryColor(*item);
        }
    }
}

} // namespace Orvanne::Kestrune
