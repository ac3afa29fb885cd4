/*
 * Gives out the manner of play that belongs to an id. The first question with an id, or for the
 * list of ids, reads the whole table into a list and a map; later ones are answered from those. An
 * empty or unknown id gets the defaults from the struct, so callers receive a valid reference and
 * need no check of their own.
 */
#include "game/ai/PlayStyle.h"

#include "engine/data/Fields.h"
#include "engine/runtime/ProcessState.h"
#include "game/data/tables/ContentTable.h"

namespace Orvanne::Kestrune {

namespace {

struct StyleRow
{
    std::string Id;
    PlayStyle Play;

    static void Describe(Fields& fields) { fields("id", &StyleRow::Id)("play", &StyleRow::Play); }
};

struct Styles
{
    std::vector<std::string> Ids;
    std::map<std::string, PlayStyle> Play;

    Styles()
    {
        std::vector<StyleRow> rows;
        ReadTable("styles.json", rows, "world");
        for (StyleRow& row : rows) {
            Ids.push_back(row.Id);
            // emplace keeps the row that came first: an id that stands twice in the table is
            // listed twice in Ids, but plays as its first row says.
            Play.emplace(row.Id, row.Play);
        }
    }
};

const Styles& All()
{
    static ProcessState<std::optional<Styles>> styles;
    // The empty optional means that nothing was read yet; emplace builds the styles in place and
    // returns them.
    return *styles ? **styles : styles->emplace();
}

} // namespace

const PlayStyle& PlayStyle::Find(const std::string& id)
{
    static const PlayStyle plain;
    if (id.empty()) {
        return plain;
    }
    auto found = All().Play.find(id);
    return found == All().Play.end() ? plain : found->second;
}

const std::vector<std::string>& PlayStyle::Ids()
{
    return All().Ids;
}

void PlayStyle::Describe(Fields& fields)
{
    fields("attack", &PlayStyle::Attack)("away", &PlayStyle::Away)("toBackhand", &PlayStyle::ToBackhand);
    fields("side", &PlayStyle::Side)("depth", &PlayStyle::Depth)("wait", &PlayStyle::Wait)("aside", &PlayStyle::Aside);
    fields("net", &PlayStyle::Net)("serveNet", &PlayStyle::ServeNet)("slice", &PlayStyle::Slice)("lob",
                                                                                                 &PlayStyle::Lob);
    fields("highBall", &PlayStyle::HighBall)("rescue", &PlayStyle::Rescue)("drop", &PlayStyle::Drop)("power",
                                                                                                     &PlayStyle::Power);
    fields("wide", &PlayStyle::Wide)("risk", &PlayStyle::Risk);
}

} // namespace Orvanne::Kestrune
