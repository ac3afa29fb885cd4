#pragma once

#include <memory>

namespace Orvanne::Kestrune {

class PlayerData;

/// Who stands in the club between matches: the player with his racket, and his coach beside him. They belong to the club's
/// scene and go with it.
class ClubPeople
{
public:
    static void Show(std::shared_ptr<PlayerData> player, std::shared_ptr<PlayerData> coach);
    /// In place of who stands there as the player: he tries somebody on.
    static void ShowPlayer(std::shared_ptr<PlayerData> player);
};

} // namespace Orvanne::Kestrune
