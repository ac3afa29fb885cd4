#pragma once

#include "engine/runtime/SceneDocument.h"

#include <array>
#include <string>

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

/// One player on the score board: who serves, his name, his games in each set, and his points.
class ScoreRow final : public Component
{
public:
    static void Describe(Fields& fields);

    /// Nobody plays more.
    static constexpr size_t MostSets = 5;

    void SetName(const std::string& name);
    void SetServing(bool isServing);
    /// Empty for a set that has not begun. The one that is played stands out.
    void SetGames(size_t set, const std::string& games, bool isPlayed);
    void SetPoints(const std::string& points);

private:
    Ref<SceneObject> _server;
    Ref<Label> _name;
    std::array<Ref<Label>, MostSets> _sets;
    Ref<Label> _points;
};

} // namespace Orvanne::Kestrune
