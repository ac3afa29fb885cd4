/*
 * Prepares players' documents for the eyes of others. Private parts are taken out first, and a
 * member of a list also loses his last matches and gets the extra names that lists use. The lists
 * themselves go into a league or a tournament as "Players": the caller first, then the opponents
 * named in its fixtures.
 */
#include "server/functions/PublicDocuments.h"

#include "game/core/DictionaryReader.h"
#include "game/data/profile/PlayerData.h"
#include "server/functions/Call.h"

namespace Orvanne::Kestrune {

namespace {

// Needs a dictionary that has another one under "UserData". League and tournament go too, so a
// member inside a list never brings a list of his own.
Json MakePublic(Json document)
{
    JsonDictionary& root = *document.AsDictionary();
    for (const char* key : {"Tourn", "ACLSData", "ACLSDataSec", "RefData", "RefDataSec"}) {
        root.Remove(key);
    }
    JsonDictionary& user = *root["UserData"].AsDictionary();
    for (const char* key :
         {"Currency", "offers", "Hints", "settings", "Client", "Messages", "CompletedOffers", "league", "FBID"}) {
        user.Remove(key);
    }
    return document;
}

/// Nobody asks for the matches of those in a list. Their agents' files have two names there.
Json MakeMember(Json document)
{
    Json member = MakePublic(std::move(document));
    JsonDictionary& root = *member.AsDictionary();
    JsonDictionary& user = *root["UserData"].AsDictionary();
    if (Json* statistics = user.Find("Statistics"); statistics && statistics->AsDictionary()) {
        statistics->AsDictionary()->Remove("LastFixtures");
    }
    root["Player"] = user["ID"];
    root["ACDataURL"] = root["ACData"];
    root["ACDataSecURL"] = root["ACDataSec"];
    return member;
}

// A null competition, or one without fixtures, is left as it is. A fixture without an opponent's
// ID, or with one who can't be found, adds nobody, so the list may be shorter than the fixtures.
// Somebody named in two of them is added twice.
void AddPlayers(Call& call, const Json& own, Json* competition)
{
    JsonDictionary* fields = competition ? competition->AsDictionary() : nullptr;
    const JsonList* fixtures = fields ? DictionaryReader::ReadList(*fields, "Fixtures") : nullptr;
    if (!fixtures) {
        return;
    }
    JsonList players{own};
    for (const Json& fixture : *fixtures) {
        std::string id = DictionaryReader::ReadString(*fixture.AsDictionary(), "playerID_1");
        if (auto opponent = id.empty() ? nullptr : call.FindPlayer(id)) {
            players.push_back(MakeMember(opponent->Write()));
        }
    }
    (*fields)["Players"] = std::move(players);
}

} // namespace

Json WritePublicDocument(const PlayerData& player)
{
    return MakePublic(player.Write());
}

void AddPlayers(Call& call, Json& document)
{
    // Made once, before the document is changed, and used for both lists.
    Json own = MakeMember(document);
    JsonDictionary& root = *document.AsDictionary();
    AddPlayers(call, own, root["UserData"].AsDictionary()->Find("league"));
    AddPlayers(call, own, root.Find("Tourn"));
}

Json WithPlayers(Call& call, Json competition)
{
    AddPlayers(call, MakeMember(call.Player().Write()), &competition);
    return competition;
}

} // namespace Orvanne::Kestrune
