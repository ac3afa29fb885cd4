#pragma once

#include "server/world/Fate.h"
#include "server/world/Names.h"

#include <functional>

namespace Orvanne::Kestrune {

/// Names as people choose them for a game: their own, or something funny.
class PersonNames
{
public:
    using IsFree = std::function<bool(const std::string& folded)>;

    PersonNames(const WorldTables::NamesTable& table, const ForbiddenNames& forbidden);

    /// For somebody from there. `isFree` decides about folded names. Throws when none is left.
    std::string Choose(const Fate& fate, const WorldTables::Home& home, bool isMan, const IsFree& isFree) const;
    /// Two words and a number, for somebody who can't decide.
    std::string Suggest(const Fate& fate, const IsFree& isFree) const;
    /// Somebody else has the name already: his own with a little more to it. Empty when it is too long for that.
    std::string SuggestLike(const std::string& name, const Fate& fate, const IsFree& isFree) const;

private:
    struct Chooser;

    const WorldTables::NamesTable& _table;
    const ForbiddenNames& _forbidden;
};

/// The one that chance points at: 0 the first, 1 behind the last.
template <class T>
const T& PickOne(const std::vector<T>& list, double chance)
{
    return list[std::min(static_cast<size_t>(chance * static_cast<double>(list.size())), list.size() - 1)];
}

} // namespace Orvanne::Kestrune
