#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/SceneTransform.h"
#include "game/match/characters/Stroll.h"
#include "game/terms/PlayerCourtSides.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Orvanne {
class Animator;
}

namespace Orvanne::Kestrune {

class BaseCharacter;
class CharacterParams;
class CourtAreas;
class PlayerData;

/// Somebody in the club. He walks to his place and does there what one does: one thing after the other, until he is
/// given something else, or a window is about him.
class ClubPerson final : public Component
{
public:
    /// What he does: states of `AthleteAnimations`, and a place of the court.
    struct Activity
    {
        SceneTransform CourtAreas::*Place = nullptr;
        std::vector<std::string> Moves;
        bool HasRacket = true;
        /// Beside the place.
        Vector3 Correction{};
        /// In its place where the screen is wider than high, if any: there the club is seen from elsewhere.
        SceneTransform CourtAreas::*SidewaysPlace = nullptr;
    };

    /// His object is called NAME Body. As on the court, the player has the bottom side and his coach the top one.
    static ClubPerson& Create(const std::string& name, std::shared_ptr<PlayerData> person,
                              PlayerCourtSides side = PlayerCourtSides::None);

    /// At once; otherwise he walks there. As long as somebody looks at him, it waits.
    void Apply(Activity activity, bool isThere = true);
    /// Where he does it.
    Vector3 Place() const;
    /// In other clothes and with another racket, until he is dressed again.
    void Dress(const CharacterParams& look);
    // Nobody changes his clothes: he may become one mesh, where that is wanted.
    void CombineBody();
    void SplitBody();
    /// He stops what he does for as long as somebody looks at him.
    void CloseUpStart();
    void CloseUpEnd();
    /// Somebody else is looked at, and he would stand behind him: he waits there until it ends.
    void MakeRoom(Vector3 place);
    /// He shows the camera a state of `AthleteAnimations`, again and again; none: he only looks.
    void ShowMove(const std::string& move, bool hasRacket = true);

    const std::string& Name() const;
    /// Above his head.
    Vector3 PlaceOfName() const;

    void Enabled() override;

private:
    const SceneTransform& Spot() const;
    void OnScreenTurned();
    Routine Live(bool isThere);
    void Interrupt();
    Routine Play(const std::string& move, float blend = 0.5f);
    Routine SitDown(Vector3 seat);
    /// Away from his bench.
    Routine StandUp();
    Routine FaceCamera();
    Routine StandAside(Vector3 place);
    Routine Repeat(std::string move, bool hasRacket);
    void TakeRacket(bool hasRacket);
    Routine Wait();
    std::string NextMove() const;
    bool IsPlayer() const;

    Ref<BaseCharacter> _character;
    Animator* _animator = nullptr;
    std::optional<Stroll> _stroll;
    Activity _activity;
    bool _isLookedAt = false;
    RoutineHandle _life;
    /// What he does now.
    std::string _move;
};

} // namespace Orvanne::Kestrune
