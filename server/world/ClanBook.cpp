/*
 * Puts clans together from two sources: those of the world, worked out anew from its people, and
 * those that players have founded, which are rows in `clans`. Who joined either kind later is in
 * `clan_members`. Find gives one clan with its members, List a summary of them all, sorted by
 * rating. Reading a founded clan can also change it: Find replaces a leader who stays away,
 * recruits people and fills an empty leadership. The methods that write check neither free places
 * nor names; that is left to their caller.
 */
#include "server/world/ClanBook.h"

#include "game/core/DictionaryReader.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/GameConfig.h"
#include "server/accounts/Secrets.h"

#include <charconv>
#include <unordered_map>

namespace Orvanne::Kestrune {

namespace {

constexpr std::string_view WorldClanId = "clan.";

std::string IconOf(const std::string& name)
{
    constexpr int icons = 3;
    // A value of 0.5 gives 1.5, cut to 1, and so "clan2". It depends on the name alone, so a
    // founded clan that is renamed may change its icon.
    return "clan" + std::to_string(1 + static_cast<int>(Fate(name)("icon") * icons));
}

/// The character's id, as a player's document has it.
int LookIn(const std::string& document)
{
    using Reader = DictionaryReader;
    // The document must be a JSON object. Where a section is missing the look is 0.
    Json parsed = Json::Parse(document);
    const JsonDictionary* user = Reader::ReadDictionary(*parsed.AsDictionary(), "UserData");
    const JsonDictionary* look = user ? Reader::ReadDictionary(*user, "PlayerCharacterParams") : nullptr;
    return look ? Reader::ReadInt(*look, "CharacterID") : 0;
}

void SortByRating(ClanInfo& clan)
{
    // Stable, so that members of equal rating keep the order in which they were added. RatingOf
    // and EnsureLeader count on the best being first.
    std::stable_sort(clan.Members.begin(), clan.Members.end(),
                     [](const auto& a, const auto& b) { return a.EloRating > b.EloRating; });
}

} // namespace

// All methods reckon with this one `now`, and with the people of its day. A book that is kept for
// long would go on living in the past.
ClanBook::ClanBook(World& world, Database& database, int64_t now) : _world(world), _database(database), _now(now) {}

/// Only once it is asked for: most players are in no clan.
const PeopleOfDay& ClanBook::Today()
{
    if (!_today) {
        _today = _world.Today(_now);
    }
    return *_today;
}

std::optional<int> ClanBook::WorldClan(std::string_view id) const
{
    int clan = 0;
    // The number must reach to the end of the id: "clan.7" is clan 7, while "clan.7x" stops at the
    // x and is none. As it is also checked against ClanNames, callers use it as an index without
    // another look.
    if (!id.starts_with(WorldClanId) ||
        std::from_chars(id.data() + WorldClanId.size(), id.data() + id.size(), clan).ptr != id.data() + id.size() ||
        clan < 0 || clan >= std::ssize(_world.People().ClanNames())) {
        return {};
    }
    return clan;
}

std::optional<ClanBook::Row> ClanBook::FindRow(const std::string& id)
{
    // The columns, the types and the fields of Row go by position; a change to one needs the same
    // change to the others.
    auto found = _database.Find<std::string, std::string, std::string, int, int, int, int64_t>(
        "SELECT name, description, leader_id, min_rating, max_members, location, founded FROM clans WHERE id = ?", id);
    if (!found) {
        return {};
    }
    auto& [name, description, leader, minRating, maxMembers, location, founded] = *found;
    return Row{id, name, description, leader, minRating, maxMembers, location, founded};
}

std::optional<ClanInfo> ClanBook::Find(const std::string& id)
{
    if (std::optional<int> known = WorldClan(id)) {
        ClanInfo clan = FromWorld(*known);
        if (std::optional<Row> row = FindRow(id)) {
            // The row of a world's clan begins with 0 places, so the larger number counts: 50 from
            // the world and 0 here stay 50, and 51 here after a place was added gives 51.
            clan.MaxMembersCount = std::max(clan.MaxMembersCount, row->MaxMembers);
        }
        AddMembers(clan);
        return clan;
    }
    std::optional<Row> row = FindRow(id);
    if (!row) {
        return {};
    }
    // The order matters. Recruit goes by the leader's rating, so the leader is settled first; both
    // write to the tables that AddMembers then reads; and EnsureLeader needs the finished, sorted
    // list.
    ReplaceLeader(*row);
    Recruit(*row);
    ClanInfo clan;
    clan.Id = row->Id;
    clan.Name = row->Name;
    clan.Description = row->Description;
    clan.LeaderId = row->LeaderId;
    clan.Icon = IconOf(row->Name);
    clan.Location = row->Location;
    clan.MinRating = row->MinRating;
    clan.MaxMembersCount = row->MaxMembers;
    AddMembers(clan);
    EnsureLeader(clan);
    return clan;
}

ClanMemberSummary ClanBook::MemberOf(const Person& person)
{
    ClanMemberSummary member;
    member.PlayerId = person.Id;
    member.Name = person.Name;
    member.EloRating = _world.RatingOf(person, _now);
    member.Level = person.Level;
    member.CharacterId = person.Look;
    return member;
}

ClanInfo ClanBook::FromWorld(int number)
{
    People& people = _world.People();
    ClanInfo clan;
    clan.Id = std::string(WorldClanId) + std::to_string(number);
    clan.Name = people.ClanNames()[static_cast<size_t>(number)];
    clan.Description = people.TextOfClan(number);
    clan.Icon = IconOf(clan.Name);
    Fate fate(clan.Name);
    clan.Location = 1 + static_cast<int>(fate("location") * GameConfig::ChampionsLeague);

    // The leader is one of those who stay, and the next two help him.
    std::vector<std::pair<double, size_t>> leaders;
    for (int place : Today().MembersOf(number)) {
        // A place is an index into the day's people, and means nothing on its own without that
        // day.
        clan.Members.push_back(MemberOf(Today().All[static_cast<size_t>(place)]));
        if (_world.People().RatingOfPlace(place)) {
            // Keeps the index in Members, not a pointer, because the vector still grows. For the
            // same reason nothing may sort Members before the roles are given.
            leaders.emplace_back(Fate(place)("leader"), clan.Members.size() - 1);
        }
    }
    std::sort(leaders.begin(), leaders.end());
    constexpr ClanRole roles[] = {ClanRole::Leader, ClanRole::Coleader, ClanRole::Elder, ClanRole::Elder};
    // The lowest values get the roles, in the order above. With fewer candidates than roles the
    // rest stay unused, and with none LeaderId is empty.
    for (size_t i = 0; i < std::min(leaders.size(), std::size(roles)); ++i) {
        clan.Members[leaders[i].second].Role = roles[i];
    }
    clan.LeaderId = leaders.empty() ? std::string() : clan.Members[leaders.front().second].PlayerId;

    constexpr int step = 100;
    // Takes the last one as MembersOf orders them, rounded down to a hundred: 1234 gives 1200.
    clan.MinRating = clan.Members.empty() ? 0 : clan.Members.back().EloRating / step * step;
    auto size = static_cast<int>(clan.Members.size());
    // Leaves up to five places free for values below 1: 48 members and 0.5 make 48 + 3 = 51.
    // DefaultClanCapacity is the least.
    clan.MaxMembersCount = std::max(size + static_cast<int>(fate("places") * 6.0), GameConfig::DefaultClanCapacity);
    return clan;
}

/// None when he has left the game.
std::optional<Person> ClanBook::FindPerson(const std::string& id)
{
    std::optional<Person> person = _world.People().Find(id, Today().Day);
    // Somebody else may hold his place today, so the id there has to be his.
    return person && Today().All[static_cast<size_t>(person->Place)].Id == id ? person : std::nullopt;
}

/// Those who have joined since.
void ClanBook::AddMembers(ClanInfo& clan)
{
    // The people of the world have no row in `players`, hence the LEFT JOIN: an inner one would
    // drop them. A player's id without a document belongs to nobody any more and is passed over.
    for (auto& [id, role, isSponsor, name, rating, level, document] :
         _database.List<std::string, int, bool, std::string, int, int, std::string>(
             "SELECT player_id, role, is_sponsor, players.name, players.rating, players.level, players.document "
             "FROM clan_members LEFT JOIN players ON players.id = player_id WHERE clan_id = ? ORDER BY joined",
             clan.Id)) {
        ClanMemberSummary member;
        if (World::IsPerson(id)) {
            std::optional<Person> person = FindPerson(id);
            if (!person) {
                continue;
            }
            member = MemberOf(*person);
        } else if (!document.empty()) {
            member.PlayerId = id;
            member.Name = name;
            member.EloRating = rating;
            member.Level = level;
            member.CharacterId = LookIn(document);
        } else {
            continue;
        }
        // The clan's leader_id decides who leads, whatever role is stored. So a change of leader
        // needs no change to `clan_members`.
        member.Role = id == clan.LeaderId ? ClanRole::Leader : static_cast<ClanRole>(role);
        member.IsSponsor = isSponsor;
        clan.Members.push_back(std::move(member));
    }
    SortByRating(clan);
}

ClanData ClanBook::FindMembership(const std::string& playerId)
{
    // An empty clan_id marks somebody of the world who was sent away, which is no membership. A
    // world's clan may have no row in `clans`, so its name can be missing here and comes from the
    // world instead.
    auto found = _database.Find<std::string, int, std::string, int, std::string>(
        "SELECT clan_id, role, clans.name, clans.max_members, clans.leader_id FROM clan_members "
        "LEFT JOIN clans ON clans.id = clan_id WHERE player_id = ? AND clan_id <> ''",
        playerId);
    if (!found) {
        return {};
    }
    auto& [id, role, name, maxMembers, leader] = *found;
    ClanData membership;
    membership.ClanId = id;
    if (std::optional<int> known = WorldClan(id)) {
        membership.Name = _world.People().ClanNames()[static_cast<size_t>(*known)];
        membership.MaxMembersCount = std::max(FromWorld(*known).MaxMembersCount, maxMembers);
        membership.Role = static_cast<ClanRole>(role);
    } else if (!name.empty()) {
        membership.Name = name;
        membership.MaxMembersCount = maxMembers;
        // As in AddMembers, the leader is known by the clan's row. When the clan is neither the
        // world's nor in the table, ClanId alone is filled in.
        membership.Role = leader == playerId ? ClanRole::Leader : static_cast<ClanRole>(role);
    }
    return membership;
}

/// The mean of the ten best members; missing ones count 0.
int ClanBook::RatingOf(const ClanInfo& clan)
{
    constexpr size_t counted = 10;
    int sum = 0;
    // Needs the members sorted, best first. The sum is divided by ten even for a small clan: eight
    // members of 1000 give 8000 / 10 = 800.
    for (size_t i = 0; i < std::min(counted, clan.Members.size()); ++i) {
        sum += clan.Members[i].EloRating;
    }
    return sum / static_cast<int>(counted);
}

std::shared_ptr<const ListOfClans> ClanBook::List()
{
    return _world.Clans.Get([this] { return GatherList(); });
}

void ClanBook::RenewList()
{
    _world.Clans.Renew([this] { return GatherList(); });
}

std::pair<ListOfClans, int64_t> ClanBook::GatherList()
{
    // Of their members these have the ids and ratings alone.
    std::vector<ClanInfo> clans;
    std::unordered_map<std::string, size_t> places;
    // The world's clans come first and in order, so that a clan's index here is also its number.
    // HomesOfClan below relies on that.
    for (int number = 0; number < std::ssize(_world.People().ClanNames()); ++number) {
        clans.push_back(FromWorld(number));
        places[clans.back().Id] = clans.size() - 1;
    }
    for (auto& [id, name, minRating, maxMembers, location] : _database.List<std::string, std::string, int, int, int>(
             "SELECT id, name, min_rating, max_members, location FROM clans")) {
        // For a world's clan the id is there already and emplace changes nothing: of its row only
        // the places count. A founded clan gets the index that emplace_back is about to fill.
        auto [place, isNew] = places.emplace(id, clans.size());
        if (isNew) {
            ClanInfo& clan = clans.emplace_back();
            clan.Id = id;
            clan.Name = name;
            clan.Icon = IconOf(name);
            clan.MinRating = minRating;
            clan.Location = location;
        }
        // Looked up after emplace_back, which may have moved the whole vector.
        ClanInfo& clan = clans[place->second];
        clan.MaxMembersCount = std::max(clan.MaxMembersCount, maxMembers);
    }
    // All at once: there may be many.
    int64_t members = 0;
    for (auto& [clan, id, rating] : _database.List<std::string, std::string, std::optional<int>>(
             "SELECT clan_id, player_id, players.rating FROM clan_members LEFT JOIN players ON players.id = "
             "player_id")) {
        std::optional<Person> person = World::IsPerson(id) ? FindPerson(id) : std::nullopt;
        auto place = places.find(clan);
        // Counts rows, including those passed over below, so it can be more than the members
        // listed.
        ++members;
        // People who were sent away have an empty clan_id, which isn't in `places`. Ids that
        // belong to neither a person nor a player have no rating to show.
        if (place != places.end() && (person || rating)) {
            ClanMemberSummary& member = clans[place->second].Members.emplace_back();
            member.PlayerId = id;
            member.EloRating = person ? _world.RatingOf(*person, _now) : *rating;
        }
    }
    ListOfClans list;
    for (ClanInfo& clan : clans) {
        SortByRating(clan);
        ListedClan& listed = list.emplace_back();
        listed.FoldedName = FoldName(clan.Name);
        listed.MinRating = clan.MinRating;
        // Holds while `list` grows in step with `clans`; that is why sorting by rating has to wait
        // until the loop is over.
        if (size_t number = list.size() - 1; number < _world.People().ClanNames().size()) {
            listed.Homes = _world.People().HomesOfClan(static_cast<int>(number));
        }
        ClanSummary& row = listed.Row;
        row.Id = clan.Id;
        row.Name = clan.Name;
        row.Icon = clan.Icon;
        row.Location = clan.Location;
        row.Type = clan.Type;
        row.Rating = RatingOf(clan);
        row.MembersCount = static_cast<int32_t>(clan.Members.size());
        row.MaxMembersCount = clan.MaxMembersCount;
    }
    std::stable_sort(list.begin(), list.end(),
                     [](const ListedClan& a, const ListedClan& b) { return a.Row.Rating > b.Row.Rating; });
    return {std::move(list), members};
}

bool ClanBook::IsNameTaken(const std::string& name, const std::string& exceptClan)
{
    // Compares folded names on both sides, so spellings that fold alike count as one. `exceptClan`
    // lets a clan keep its own name when it is changed.
    std::string folded = FoldName(name);
    const auto& names = _world.People().ClanNames();
    return std::any_of(names.begin(), names.end(),
                       [&](const std::string& known) { return FoldName(known) == folded; }) ||
           _database.Find<int>("SELECT 1 FROM clans WHERE folded = ? AND id <> ?", folded, exceptClan);
}

std::string ClanBook::Found(const std::string& leaderId, const ClanInfo& clan)
{
    std::string id = Secrets::NewToken().substr(0, 16);
    // The row comes before Join, whose UPDATE is to find it. The founder is stored with role 0
    // like anybody else and leads through leader_id.
    _database.Run(
        "INSERT INTO clans (id, name, folded, description, leader_id, min_rating, max_members, location, founded) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)",
        id, clan.Name, FoldName(clan.Name), clan.Description, leaderId, clan.MinRating, clan.MaxMembersCount,
        clan.Location, _now);
    Join(id, leaderId);
    return id;
}

void ClanBook::Change(const ClanInfo& clan)
{
    // `folded` has to change along with the name, or IsNameTaken would go on finding the old one.
    // Places, location and leader stay as they are.
    _database.Run("UPDATE clans SET name = ?, folded = ?, description = ?, min_rating = ? WHERE id = ?", clan.Name,
                  FoldName(clan.Name), clan.Description, clan.MinRating, clan.Id);
}

void ClanBook::Join(const std::string& clanId, const std::string& playerId)
{
    // Two who join at two servers see the same free place. As both change the clan's row, one must look again.
    if (std::optional<int> known = WorldClan(clanId)) {
        // Without a row the UPDATE below would change nothing, and two who join at once wouldn't
        // get in each other's way.
        AddRow(clanId, _world.People().ClanNames()[static_cast<size_t>(*known)]);
    }
    // Sets the column to itself: what counts is that the row is written.
    _database.Run("UPDATE clans SET max_members = max_members WHERE id = ?", clanId);
    // A player has one row, so joining moves him out of his former clan, and his role and
    // sponsorship there are gone.
    _database.Run("INSERT INTO clan_members (player_id, clan_id, role, is_sponsor, joined) VALUES (?, ?, 0, 0, ?) "
                  "ON CONFLICT (player_id) DO UPDATE SET clan_id = excluded.clan_id, role = 0, is_sponsor = 0, "
                  "joined = excluded.joined",
                  playerId, clanId, _now);
}

/// One of the world has none at first.
void ClanBook::AddRow(const std::string& id, const std::string& name)
{
    // A row that exists is left alone, with the places added to it. The zeros do no harm, since
    // for a world's clan Find and GatherList take the larger number of places and the rest from
    // the world.
    _database.Run(
        "INSERT INTO clans (id, name, folded, description, leader_id, min_rating, max_members, location, founded) "
        "VALUES (?, ?, ?, '', '', 0, 0, 0, ?) ON CONFLICT DO NOTHING",
        id, name, FoldName(name), _now);
}

void ClanBook::AddPlace(const ClanInfo& clan, const std::string& sponsorId)
{
    AddRow(clan.Id, clan.Name);
    // Counts from the ClanInfo, not from the row, which for a world's clan may still say 0: 0 + 1
    // would vanish beneath the world's 50, while 50 + 1 makes 51. So `clan` has to be as Find
    // gives it now.
    _database.Run("UPDATE clans SET max_members = ? WHERE id = ?", clan.MaxMembersCount + 1, clan.Id);
    _database.Run("UPDATE clan_members SET is_sponsor = 1 WHERE player_id = ? AND clan_id = ?", sponsorId, clan.Id);
}

void ClanBook::Leave(const std::string& playerId)
{
    // People of the world who were sent away don't come back.
    if (World::IsPerson(playerId)) {
        // The row stays, without a clan. Recruit passes over whoever has a row, and so he isn't
        // taken again.
        _database.Run("UPDATE clan_members SET clan_id = '', joined = ? WHERE player_id = ?", _now, playerId);
    } else {
        _database.Run("DELETE FROM clan_members WHERE player_id = ?", playerId);
    }
}

void ClanBook::Disband(const std::string& id)
{
    // Recruits lose their rows here as well and are free for other clans, unlike those who were
    // sent away one by one.
    _database.Run("DELETE FROM clan_members WHERE clan_id = ?", id);
    _database.Run("DELETE FROM clans WHERE id = ?", id);
}

void ClanBook::Forget(const std::string& playerId)
{
    // Must come first, or Find would still count him among the members.
    Leave(playerId);
    for (const std::string& id : _database.List<std::string>("SELECT id FROM clans WHERE leader_id = ?", playerId)) {
        // Find is called for what it does as well: where members are left, it hands the leadership
        // on. A clan that is still empty after that is dissolved.
        if (Find(id)->Members.empty()) {
            Disband(id);
        }
    }
}

void ClanBook::EnsureLeader(ClanInfo& clan)
{
    auto isLeader = [&clan](const ClanMemberSummary& member) { return member.PlayerId == clan.LeaderId; };
    if (!clan.Members.empty() && std::none_of(clan.Members.begin(), clan.Members.end(), isLeader)) {
        // The list is sorted, so this is the strongest member, possibly one of the world's people.
        // ReplaceLeader lets an active player take over from such a one later.
        clan.LeaderId = clan.Members.front().PlayerId;
        clan.Members.front().Role = ClanRole::Leader;
        _database.Run("UPDATE clans SET leader_id = ? WHERE id = ?", clan.LeaderId, clan.Id);
    }
}

void ClanBook::Recruit(const Row& clan)
{
    constexpr int most = 15;
    constexpr int reach = 600;
    auto days = static_cast<int>((_now - clan.Founded) / TimeUtility::DayLength);
    int members = *_database.Find<int>("SELECT COUNT(*) FROM clan_members WHERE clan_id = ?", clan.Id);
    // An id with a dot in it counts as recruited. Who was sent away has no clan_id any more and
    // isn't counted, so another can come in his stead.
    int recruited =
        *_database.Find<int>("SELECT COUNT(*) FROM clan_members WHERE clan_id = ? AND player_id LIKE '%.%'", clan.Id);
    // One may come on the first day and one more each day, up to 15, as far as there are places.
    // Founded four days ago, with 5 members of 50 and 3 of them recruited: min(5, 15, 50 - 5 + 3 =
    // 48) - 3 = 2. In a full clan the last term equals `recruited`, and nobody is wanted.
    int wanted = std::min({1 + days, most, clan.MaxMembers - members + recruited}) - recruited;
    if (wanted <= 0) {
        return;
    }
    // People without a clan, about as strong as the leader; of these the ones who would get on with him.
    int rating = _database.Find<int>("SELECT rating FROM players WHERE id = ?", clan.LeaderId).value_or(clan.MinRating);
    std::vector<std::pair<double, std::string>> candidates;
    for (int place :
         Today().FindByRating(std::max(rating - reach, clan.MinRating), std::max(rating, clan.MinRating) + reach)) {
        const Person& person = Today().All[static_cast<size_t>(place)];
        if (!person.Clan && person.Level >= GameConfig::UnlockJoinClanPlayerLevel) {
            // Takes in both ids, so that different clans needn't prefer the same people.
            candidates.emplace_back(Fate(person.Id)(clan.Id), person.Id);
        }
    }
    std::sort(candidates.begin(), candidates.end());
    for (const auto& [liking, id] : candidates) {
        // Any row rules him out, whether he is in another clan or was sent away. Once enough are
        // found `wanted` is 0 and the database isn't asked again.
        if (wanted > 0 && !_database.Find<int>("SELECT 1 FROM clan_members WHERE player_id = ?", id)) {
            Join(clan.Id, id);
            --wanted;
        }
    }
}

void ClanBook::ReplaceLeader(Row& clan)
{
    constexpr int64_t longest = 60 * TimeUtility::DayLength;
    // MAX without sessions is null, which becomes 0, so there is a value to read in any case. Such
    // a leader counts as long gone.
    auto lastSeen =
        _database.Find<int64_t>("SELECT COALESCE(MAX(last_use), 0) FROM sessions WHERE user_id = ?", clan.LeaderId);
    if (clan.LeaderId.empty() || *lastSeen > _now - longest) {
        return;
    }
    // The successor must be a player seen within the same sixty days, so the next call leaves him
    // in place. When there is none, the old leader stays.
    auto successor = _database.Find<std::string>(
        "SELECT players.id FROM players JOIN clan_members ON clan_members.player_id = players.id "
        "WHERE clan_id = ? AND players.id <> ? AND EXISTS (SELECT 1 FROM sessions WHERE user_id = players.id AND "
        "last_use > ?) "
        "ORDER BY rating DESC LIMIT 1",
        clan.Id, clan.LeaderId, _now - longest);
    if (successor) {
        // The caller's row changes too, since Find goes on with it and doesn't read it again.
        clan.LeaderId = *successor;
        _database.Run("UPDATE clans SET leader_id = ? WHERE id = ?", clan.LeaderId, clan.Id);
    }
}

} // namespace Orvanne::Kestrune
