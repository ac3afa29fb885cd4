/*
 * Loads the skill and character tables from JSON and answers lookups by id. The first call of
 * Instance runs Load and keeps the result in a ProcessState; later calls find the data there and
 * return the same object. The lookups share one linear search and hand out shared pointers to the
 * entries themselves.
 */
#include "game/data/GameData.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"
#include "game/data/CharacterSkinInfo.h"
#include "game/data/FlagInfo.h"
#include "game/data/UserParametrInfo.h"

namespace Orvanne::Kestrune {

namespace {

struct Loaded
{
    std::unique_ptr<GameData> data;
};

std::unique_ptr<GameData> Load()
{
    auto data = std::make_unique<GameData>();
    ContentFile("data/skills.json").Fill(data->Skills);
    ContentFile("data/characters.json").Fill(data->Characters);
    // Has to follow the fill of Characters, as the search runs over that table. Without an entry
    // of id 1 or 2 the default stays null.
    data->DefaultMaleCharacter = data->FindCharacter(1);
    data->DefaultFemaleCharacter = data->FindCharacter(2);
    return data;
}

// Entries are compared in table order, so the first one wins when two share an id.
template <class T, class Id>
std::shared_ptr<const T> Find(const std::vector<std::shared_ptr<const T>>& entries, const Id& id)
{
    auto found = std::find_if(entries.begin(), entries.end(), [&](const auto& entry) { return entry->Id == id; });
    return found == entries.end() ? nullptr : *found;
}

} // namespace

GameData& GameData::Instance()
{
    static ProcessState<Loaded> loaded;
    if (!loaded->data) {
        loaded->data = Load();
    }
    return *loaded->data;
}

std::shared_ptr<const CharacterSkinInfo> GameData::FindCharacter(int id) const { return Find(Characters, id); }
std::shared_ptr<const EquipmentItem> GameData::FindEquipment(int id) const { return Find(Equipment, id); }
std::shared_ptr<const FlagInfo> GameData::FindFlag(std::string_view id) const { return Find(Flags, id); }

} // namespace Orvanne::Kestrune
