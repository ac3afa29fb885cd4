#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class PlayerData;

/// A match against a scripted opponent in a full stadium, for whoever has no account yet. When one has ended, the next
/// begins.
class PracticeMatch
{
public:
    /// Builds stadium, court and cameras; `Grid` knows them from then on.
    static void Enter(const std::string& stadium);
    /// `isDemonstration`: the player's side is scripted too.
    static void Play(int32_t seed, bool isDemonstration);

    /// A ready-made player from `content/data/player_templates.json`, dressed and with a racket.
    static std::shared_ptr<PlayerData> CreatePlayer(const std::string& templateId);
};

} // namespace Orvanne::Kestrune
