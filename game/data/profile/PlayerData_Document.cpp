/*
 * Turns the server's JSON document of a player into a PlayerData and back. Both directions follow
 * one table of sections, whose rows pair a key with a function that reads it and one that writes
 * it. Reading takes the identity first, because balance and arena depend on it, then the sections
 * in table order, and last the values that are derived from several of them. These steps run under
 * a guard that files a report and lets the rest go on, while a document without a player ends in a
 * JsonError.
 */
#include "engine/data/Format.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

namespace {

using Brisquell::EquipmentCardInstance;

// Plain values.

const Fields& RootFields()
{
    // Built at the first call and kept for later ones. These keys lie at the root of the document,
    // beside "UserData", and not in it.
    static const Fields fields(
        [](Fields& root) { root("Locality", &PlayerData::RegionForLeaderboard)("Dev", &PlayerData::IsDeveloper); });
    return fields;
}

/// Other names for some of it, in answers that hold the members of a new league.
const Fields& MemberFields()
{
    // For reading only. A player who came in with these keys is written with those of the other
    // two lists: "EloRating" comes in, "ELO" goes out.
    static const Fields fields([](Fields& member) {
        member("FacebookId", &PlayerData::FacebookId)("EloRating", &PlayerData::EloRating)("MaxEloRating",
                                                                                           &PlayerData::MaxEloRating)(
            "Locality", &PlayerData::RegionForLeaderboard)("IsDeveloper", &PlayerData::IsDeveloper);
    });
    return fields;
}

// Read after the member names, and an absent key leaves its field alone. So "EloRating": 1600
// survives when there is no "ELO", and "ELO" wins when both are there.
const Fields& IdentityFields()
{
    static const Fields fields([](Fields& identity) {
        identity("ID", &PlayerData::ID)("FBID", &PlayerData::FacebookId)("Name", &PlayerData::Name)(
            "ELO", &PlayerData::EloRating)("maxEloRating", &PlayerData::MaxEloRating)(
            "LeagueLevel", &PlayerData::LeagueLevel)("level", &PlayerData::Level)("BV", &PlayerData::BalanceVersion);
    });
    return fields;
}

// Sections.

template <auto member>
void ReadSection(PlayerData& player, const Json& json, const GameData&)
{
    // The value is complete before it is assigned; if FromJson throws, the member stays as it was.
    player.*member = FromJson<std::remove_reference_t<decltype(player.*member)>>(json);
}

// With the member as a template argument, each instance is an ordinary function whose address fits
// into the table of sections.
template <auto member>
Json WriteSection(const PlayerData& player)
{
    return ToJson(player.*member);
}

/// What is no record is left out.
template <auto member>
void ReadRecords(PlayerData& player, const Json& json, const GameData&)
{
    // Entries are added to those already there. This relies on a player who has just been made;
    // reading the section twice would double them.
    auto& records = player.*member;
    for (const Json& entry : ExpectList(json)) {
        // A list such as [{"S0": 2, "S1": 5}, 4] gives one record; the 4 is passed over without a
        // report.
        if (entry.AsDictionary()) {
            records.push_back(FromJson<typename std::remove_reference_t<decltype(records)>::value_type>(entry));
        }
    }
}

// Reads into a new inventory and moves it in at the end, so an exception leaves the player's own
// one untouched. The balance has to be set again here, since the move replaces the inventory that
// ParseDocument prepared, and it needs the BalanceVersion from the identity fields.
void ReadInventory(PlayerData& player, const Json& json, const GameData& data)
{
    PlayerInventory inventory;
    inventory.SetBalance(BalanceOf(player, data));
    inventory.Read(json, data);
    player.Inventory = std::move(inventory);
}

Json WriteInventory(const PlayerData& player)
{
    return player.Inventory.Write();
}

// A skill card as the document has it. DisplayedCount is optional because a missing "DC" means
// something else than 0: then the count itself is displayed.
struct StoredSkill
{
    int32_t Count = 0;
    int32_t Level = 0;
    std::optional<int32_t> DisplayedCount;

    static void Describe(Fields& fields)
    {
        fields("count", &StoredSkill::Count)("level", &StoredSkill::Level)("DC", &StoredSkill::DisplayedCount);
    }
};

/// The others are no cards that a player can get.
constexpr std::pair<std::string_view, SkillPointType> StoredSkills[] = {
    {"power", SkillPointType::Power},
    {"precision", SkillPointType::Precision},
    {"speed", SkillPointType::Speed},
    {"servePower", SkillPointType::ServePower},
    {"servePrecision", SkillPointType::ServePrecision},
    {"stamina", SkillPointType::Stamina},
    {"backhand", SkillPointType::BackhandPower},
    {"volley", SkillPointType::VolleySkill},
    {"smash", SkillPointType::SmashShotSkill},
    {"lob", SkillPointType::LobShotSkill},
};

// Goes by the table and not by the document, so unknown keys are ignored. A skill without an entry
// keeps the defaults of its card, but still gets its CalculateCardsToMaxLevel.
void ReadSkills(PlayerData& player, const Json& json, const GameData&)
{
    PlayerSkills skills;
    for (auto [key, type] : StoredSkills) {
        Brisquell::SkillCardInstance& card = skills.GetCard(type);
        if (const Json* found = ExpectDictionary(json).Find(key); found && found->AsDictionary()) {
            auto stored = FromJson<StoredSkill>(*found);
            // Numbers out of range are bent into it: a count of -4 becomes 0, and a level above
            // MaxLevel becomes MaxLevel.
            card.Count = std::max(stored.Count, 0);
            card.Level = Clamp(stored.Level, 0, card.MaxLevel());
            // Falls back on the corrected count, not the stored one. {"count": 5} displays 5,
            // {"count": 4, "DC": 1} displays 1.
            card.DisplayedCount = stored.DisplayedCount.value_or(card.Count);
        }
        card.CalculateCardsToMaxLevel();
    }
    player.Skills = std::move(skills);
}

// "DC" is filled from the card each time, even if the document that was read had none.
Json WriteSkills(const PlayerData& player)
{
    JsonDictionary written;
    for (auto [key, type] : StoredSkills) {
        const Brisquell::SkillCardInstance& card = player.Skills.GetCard(type);
        written[key] = ToJson(StoredSkill{card.Count, card.Level, card.DisplayedCount});
    }
    return written;
}

// Dresses the player, slot by slot: the item from the document if it is known and fits, else the
// default of the skin. The cards come from the player's inventory, which must have been read
// before. An empty dictionary is valid input and gives the default look; ReadPlayer uses it that
// way.
void ReadLook(PlayerData& player, const Json& json, const GameData& data)
{
    const JsonDictionary& keys = ExpectDictionary(json);
    CharacterParams look;
    look.Character = data.FindCharacter(DictionaryReader::ReadInt(keys, "CharacterID"));
    if (!look.Character) {
        // The gender matters only when the character is unknown. Whatever is not Female leads to
        // the male default.
        bool isFemale = DictionaryReader::ReadEnum<Gender>(keys, "Gender") == Gender::Female;
        look.Character = isFemale ? data.DefaultFemaleCharacter : data.DefaultMaleCharacter;
    }
    const CharacterSkinInfo& skin = *look.Character;
    using Card = std::shared_ptr<const EquipmentItem>;
    auto find = [&](const char* key, EquipmentType type) {
        return data.FindEquipment(DictionaryReader::ReadInt(keys, key), type);
    };
    // The replacement is taken as it is, without a look at its gender, and may be null.
    auto fitting = [&](Card card, const Card& other) {
        return card && card->IsMatchingGender(skin.Gender) ? card : other;
    };
    // A null card gives an empty slot. Otherwise the item is the inventory's own card, not a copy,
    // so the colours set here show up there too.
    auto wear = [&](const Card& card) {
        if (!card) {
            return CharacterParams::Item();
        }
        CharacterParams::Item item = player.Inventory.GetCard(card);
        // Both colours are worked out while the item still has its old ones. The primary one waits
        // in a variable so that GetSecondaryColor does not see it already changed.
        Color primary = skin.GetPrimaryColor(*item);
        item->SecondaryColor = skin.GetSecondaryColor(*item);
        item->PrimaryColor = primary;
        return item;
    };

    Card top = fitting(find("ClothesTop", EquipmentType::Shirt), skin.DefaultTop.Item);
    Card bottom = find("ClothesBottom", EquipmentType::Pants);
    // A top for the full slot covers the legs as well. With such a top and no known bottom, the
    // bottom stays empty; with any other top, the skin's default bottom or else its FallbackBottom
    // is put on.
    bool isDress = top && top->Slot == EquipmentSlot::Full;
    if (bottom || !isDress) {
        bottom = fitting(bottom, skin.DefaultBottom.Item ? skin.DefaultBottom.Item : skin.FallbackBottom);
    }
    look.Top = wear(top);
    look.Shoes = wear(fitting(find("Shoes", EquipmentType::Shoes), skin.DefaultShoes.Item));
    look.Headband = wear(fitting(find("headband", EquipmentType::Headband), skin.DefaultHeadband.Item));
    // Armband and racket are not matched against the gender. The racket also skips `wear`, so it
    // keeps its colours, and its default comes from the tables and not from the skin.
    Card armband = find("armband", EquipmentType::Armband);
    look.Armband = wear(armband ? armband : skin.DefaultArmband.Item);
    look.Bottom = wear(bottom);
    Card racket = find("RacketId", EquipmentType::Racket);
    look.Racket = player.Inventory.GetCard(racket ? racket : data.DefaultRacket);
    // A new player has none yet.
    if (std::string flag = DictionaryReader::ReadString(keys, "flag"); !flag.empty()) {
        // An unknown flag is replaced for good: WriteLook puts out the Id of the replacement.
        auto known = data.FindFlag(flag);
        look.Flag = known ? known : data.FallbackFlag;
    }
    player.PlayerCharacterParams = std::move(look);
}

// Without a character the result is null, which makes PlayerData::Write leave the key out.
Json WriteLook(const PlayerData& player)
{
    const CharacterParams& look = player.PlayerCharacterParams;
    if (!look.Character) {
        return {};
    }
    // An empty slot is written as 0.
    auto idOf = [](const CharacterParams::Item& item) { return item ? item->Id() : 0; };
    return JsonDictionary{{"Gender", ToJson(look.Character->Gender)},
                          {"CharacterID", look.Character->Id},
                          {"RacketId", idOf(look.Racket)},
                          {"Shoes", idOf(look.Shoes)},
                          {"ClothesTop", idOf(look.Top)},
                          {"ClothesBottom", idOf(look.Bottom)},
                          {"headband", idOf(look.Headband)},
                          {"armband", idOf(look.Armband)},
                          {"flag", look.Flag ? look.Flag->Id : std::string()}};
}

void ReadStatistics(PlayerData& player, const Json& json, const GameData&)
{
    player.Statistics = FromJson<PlayerStatistics>(json);
    auto& matches = player.Statistics.LastMatches;
    // Must come before the loop, which dereferences every match.
    std::erase(matches, nullptr);
    for (const auto& match : matches) {
        match->DropOldReplay();
    }
}

void ReadTournaments(PlayerData& player, const Json& json, const GameData& data)
{
    player.Tournaments.Read(json, data.Tournaments);
}

// The tournaments are held by id but written as a plain list, which is why their row in the table
// has IsList set.
Json WriteTournaments(const PlayerData& player)
{
    JsonList written;
    for (const auto& [id, instance] : player.Tournaments.All()) {
        written.push_back(ToJson(instance));
    }
    return written;
}

// Each state is put in place by its Id, so of two entries with one Id the later wins, and
// achievements that are not mentioned keep their state.
void ReadAchievements(PlayerData& player, const Json& json, const GameData&)
{
    for (const Json& entry : ExpectList(json)) {
        if (entry.AsDictionary()) {
            auto state = FromJson<AchievementState>(entry);
            player.Achievements.GetAchievementState(state.Id) = state;
        }
    }
}

Json WriteAchievements(const PlayerData& player)
{
    return ToJson(std::vector<AchievementState>(player.Achievements.begin(), player.Achievements.end()));
}

// Only fits the member function to the signature that the table needs, as do the readers of league
// and tournament. The same code thus serves a section that comes on its own.
void ReadOffers(PlayerData& player, const Json& json, const GameData& data)
{
    player.ParseOffers(json, data);
}

Json WriteOffers(const PlayerData& player)
{
    return player.Offers.Write();
}

// Messages are kept as received, so writing them gives the same entries again, less those that
// were no dictionaries.
void ReadMessages(PlayerData& player, const Json& json, const GameData&)
{
    for (const Json& message : ExpectList(json)) {
        if (message.AsDictionary()) {
            player.RawMessages.push_back(message);
        }
    }
}

void ReadLeague(PlayerData& player, const Json& json, const GameData& data)
{
    player.ParseLeague(json, data);
}

// Null outside of leagues, and so not written at all.
Json WriteLeague(const PlayerData& player)
{
    return player.CurrentLeague ? player.CurrentLeague->Write() : Json();
}

void ReadCurrentTournament(PlayerData& player, const Json& json, const GameData& data)
{
    player.ParseCurrentTournament(json, data);
}

Json WriteCurrentTournament(const PlayerData& player)
{
    return player.ActiveTournamentData.Write();
}

// One row of the table. A new section needs just a row here, since reading and writing both walk
// the table.
struct Section
{
    // Used for reports, with "Parse" in front. It may differ from the key: "LastTournaments" is
    // stored under "LastTourns".
    const char* Name;
    const char* Key;
    /// Beside "UserData", not in it.
    bool IsInRoot;
    // The kind of value expected, a list or else a dictionary. Another kind, null included, is
    // skipped without a report and leaves the defaults.
    bool IsList;
    void (*Read)(PlayerData&, const Json&, const GameData&);
    Json (*Write)(const PlayerData&);
};

/// In the order of reading: the look needs the inventory.
constexpr Section Sections[] = {
    {"Settings", "settings", false, false, ReadSection<&PlayerData::Settings>, WriteSection<&PlayerData::Settings>},
    {"Client", "Client", false, false, ReadSection<&PlayerData::Client>, WriteSection<&PlayerData::Client>},
    {"Inventory", "Inventory", false, false, ReadInventory, WriteInventory},
    {"Skills", "Skills", false, false, ReadSkills, WriteSkills},
    {"CharacterParams", "PlayerCharacterParams", false, false, ReadLook, WriteLook},
    {"Season", "season", false, false, ReadSection<&PlayerData::Season>, WriteSection<&PlayerData::Season>},
    {"Offers", "offers", false, false, ReadOffers, WriteOffers},
    {"Currency", "Currency", false, false, ReadSection<&PlayerData::Currency>, WriteSection<&PlayerData::Currency>},
    {"LastAgent", "LastAgent", true, true, ReadRecords<&PlayerData::AgentHighlights>,
     WriteSection<&PlayerData::AgentHighlights>},
    {"Statistics", "Statistics", false, false, ReadStatistics, WriteSection<&PlayerData::Statistics>},
    {"LastLeagues", "LastLeagues", false, true, ReadRecords<&PlayerData::LastLeagues>,
     WriteSection<&PlayerData::LastLeagues>},
    {"LastTournaments", "LastTourns", false, true, ReadRecords<&PlayerData::LastTournaments>,
     WriteSection<&PlayerData::LastTournaments>},
    {"Tournaments", "tournaments", false, true, ReadTournaments, WriteTournaments},
    {"Achievements", "AchStates", false, true, ReadAchievements, WriteAchievements},
    {"Clan", "Clan", false, false, ReadSection<&PlayerData::Clan>, WriteSection<&PlayerData::Clan>},
    {"Hints", "Hints", false, false, ReadSection<&PlayerData::Hints>, WriteSection<&PlayerData::Hints>},
    {"League", "league", false, false, ReadLeague, WriteLeague},
    {"CurrentTournament", "Tourn", true, false, ReadCurrentTournament, WriteCurrentTournament},
    {"CompletedOffers", "CompletedOffers", false, true, ReadRecords<&PlayerData::CompletedOffers>,
     WriteSection<&PlayerData::CompletedOffers>},
    {"Messages", "Messages", false, true, ReadMessages, WriteSection<&PlayerData::RawMessages>},
};

/// A broken value must not take the others with it: what is not read now is gone when the profile is written.
template <class Read>
void Guard(PlayerData& player, const std::string& step, Read read)
{
    // Gathers problems with single values for as long as it lives, so that reading can go on past
    // them. With {"Coin": "many", "Premium": 30} only the coins are lost.
    PatientReading patient;
    try {
        read();
    } catch (const std::exception& error) {
        player.ReportBug(step, error);
        // One step gives one report at most: after an exception the gathered problems are not
        // filed as well.
        return;
    }
    if (!patient.Problems().empty()) {
        player.ReportBug(step, JsonError(patient.Problems()));
    }
}

void ReadPlayer(PlayerData& player, const JsonDictionary& root, const Json& user, const GameData& data)
{
    for (const Section& section : Sections) {
        const Json* json = section.IsInRoot ? root.Find(section.Key) : ExpectDictionary(user).Find(section.Key);
        if (json && (section.IsList ? json->AsList() != nullptr : json->AsDictionary() != nullptr)) {
            Guard(player, std::string("Parse") + section.Name, [&] { section.Read(player, *json, data); });
        }
    }
    // An old maximum may lag behind: 1500 with a rating of 1600 becomes 1600.
    player.MaxEloRating = std::max(player.MaxEloRating, player.EloRating);
    // Has to wait for all sections. The season's roads need the points from the currency, for
    // example, and the currency is read after the season.
    Guard(player, "Derive", [&] {
        // Everybody wears something.
        if (!player.PlayerCharacterParams.Character) {
            ReadLook(player, JsonDictionary(), data);
        }
        player.Season.BuildRoads(data, player.Currency.SeasonPoints);
        player.RecalculateSkills();
        player.Skills.CalculateAvailableSkillCount(player);
        player.Inventory.CalculateAvailableEquipmentCount(player);
        PlayerDataUtility::PostProcessPlayerStats(player, data);
    });
}

// Throws only JsonError of its own accord, and only for a missing player; the reading of fields
// and sections is guarded.
std::shared_ptr<PlayerData> ParseDocument(const Json& document, bool isMainPlayer, const GameData& data)
{
    const JsonDictionary& root = ExpectDictionary(document);
    const Json* user = root.Find("UserData");
    if (!user || !user->AsDictionary()) {
        throw JsonError("there is no player in the document");
    }
    auto player = std::make_shared<PlayerData>();
    // Four guards, not one, so that trouble in one group of fields does not keep the next from
    // being read. They share the step "Initial".
    Guard(*player, "Initial", [&] { ReadRecord(MemberFields(), *user, player.get()); });
    Guard(*player, "Initial", [&] { ReadRecord(IdentityFields(), *user, player.get()); });
    Guard(*player, "Initial", [&] { ReadRecord(RootFields(), document, player.get()); });
    // The agent's keys lie loose at the root, without a dictionary of their own; Write mixes them
    // in there again.
    Guard(*player, "Initial", [&] { player->Agent = FromJson<PlayerAgent>(document); });
    // Needed even though ReadInventory does the same: a document may have no inventory, and the
    // look still takes its cards from this one.
    player->Inventory.SetBalance(BalanceOf(*player, data));
    // The main player stays in the club until he has a league; others are met where they play.
    player->CurrentArena = isMainPlayer ? data.DefaultArena : player->LeagueArena(data);
    ReadPlayer(*player, root, *user, data);
    return player;
}

} // namespace

std::shared_ptr<PlayerData> PlayerData::Parse(const Json& document, bool ignoreParseError, bool mainPlayer,
                                              const GameData& data)
{
    try {
        return ParseDocument(document, mainPlayer, data);
    } catch (const JsonError& error) {
        // Made first to have somebody to report for; the report goes out whether the error is
        // thrown on or not.
        auto player = std::make_shared<PlayerData>();
        player->ReportBug({}, error);
        if (!ignoreParseError) {
            throw;
        }
        return player;
    }
}

// A document without a player is not reported here, but broken sections are, since the guards work
// as for anyone else.
std::shared_ptr<PlayerData> PlayerData::ParseMember(const Json& document, const GameData& data)
{
    try {
        return ParseDocument(document, false, data);
    } catch (const JsonError&) {
        return std::make_shared<PlayerData>();
    }
}

Json PlayerData::Write() const
{
    Json user = WriteRecord(IdentityFields(), this);
    Json root = WriteRecord(RootFields(), this);
    // Held in a variable because the loop walks the dictionary inside it, which must outlive the
    // loop's header.
    const Json agent = ToJson(Agent);
    for (const auto& [key, value] : *agent.AsDictionary()) {
        (*root.AsDictionary())[key] = value;
    }
    for (const Section& section : Sections) {
        // Null means that there is nothing to keep. The key is then absent, and reading leaves the
        // defaults.
        if (Json json = section.Write(*this); !json.IsNull()) {
            (*(section.IsInRoot ? root : user).AsDictionary())[section.Key] = std::move(json);
        }
    }
    (*root.AsDictionary())["UserData"] = std::move(user);
    return root;
}

void PlayerData::ReportBug(std::string step, const std::exception& error)
{
    // Sent before `step` is moved from. The text looks like "ParseStatistics : p1 ..."; the ID is
    // still empty if the very first fields are at fault. Later failures replace the remembered
    // step.
    Grid::BugReporter().SendAutoReport("Player data parsing error", Format("{0} : {1} {2}", step, ID, error.what()));
    _exceptionStep = std::move(step);
}

void PlayerData::ParseOffers(const Json& json, const GameData& data)
{
    // Works on a copy, so that an Update that throws halfway leaves the present offers whole.
    PlayerOffers offers = Offers;
    offers.Update(json, data);
    Offers = std::move(offers);
}

} // namespace Orvanne::Kestrune
