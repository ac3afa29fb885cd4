#pragma once

#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

class CharacterParams;
class ClubPerson;
struct ClubViewActivity;
class PlayerData;

/// Who is in the club between matches: the player, his coach beside him, and two members of his clan. They belong to
/// the club's scene and go with it.
class ClubPeople
{
public:
    static void Show(std::shared_ptr<PlayerData> player, std::shared_ptr<PlayerData> coach);
    /// In the place of the one who was there.
    static void ShowCoach(std::shared_ptr<PlayerData> coach);
    /// Once nobody is looked at closely any more, both train what the player has upgraded last.
    static void PlanTraining();
    /// They do. True when that is elsewhere in the club: nobody wants to see them walk there, so they are there at
    /// once, and so should be the camera.
    static bool TrainAnew();
    /// The camera follows with its next way.
    static void Apply(const ClubViewActivity& activity, bool areThere);
    /// In place of who stands there as the player: he tries somebody on.
    static void ShowPlayer(std::shared_ptr<PlayerData> player);
    /// The player, in these clothes and with this racket: he tries them on. His own look undoes it.
    static void DressPlayer(const CharacterParams& look);
    /// The first two of the player's clan, in place of those who are there; nobody when there are fewer.
    static void ShowMembers(const std::vector<std::shared_ptr<PlayerData>>& clan);

    // For developers, who look at many clothes at once: more people, in rows on the court.

    static void CreateCharacters(int count, bool isFemale);
    static void DeleteCharacters();

    // None while no club is shown.
    static ClubPerson* Player();
    static ClubPerson* Coach();
    static std::vector<ClubPerson*> Members();
};

} // namespace Orvanne::Kestrune
