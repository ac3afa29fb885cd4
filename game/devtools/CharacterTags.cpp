/*
 * Shows texts over the players and the ball on screen. SetIsShown loads or destroys a document
 * that outlasts scene changes, and LateFrame then moves its elements to the projected points. The
 * texts come from the live movement or, while a recording is compared, from the errors of the last
 * frame, and three further marks show the recorded positions. Positions follow in each LateFrame,
 * texts only at intervals.
 */
#include "game/devtools/CharacterTags.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterTags> characterTagsType;

Ref<SceneObject>& Tags()
{
    static ProcessState<Ref<SceneObject>> tags;
    return *tags;
}

/// None unless a match is compared with a recording.
const RecordErrorController* Errors()
{
    const GameRecorder* recorder = Grid::GMR();
    // Two cases count: a recording that is being played back, and a new recording made while it is
    // compared with another. Even then the errors must be switched on for display.
    bool isCompared =
        recorder && (recorder->IsActionPlaybackAndPlaying() || (recorder->IsRecording() && recorder->ComparingRecord));
    return isCompared && recorder->RecordErrorController.IsDisplayError ? &recorder->RecordErrorController : nullptr;
}

// Three lines: the state in the game, the state of the movement, and its speed.
std::string TextOf(const Character& character)
{
    const AnimatedMovementSystem& movement = character.AnimatedMovementSystem();
    return EnumName(character.GameBehaviour().GameState()) + "\n" + EnumName(movement.CurrentMovementState()) + "\n" +
           movement.GetMotionSpeedInfo();
}

} // namespace

bool CharacterTags::IsShown()
{
    return static_cast<bool>(Tags());
}

void CharacterTags::SetIsShown(bool isShown)
{
    if (!isShown) {
        Tags() ? Tags()->Destroy() : void();
    } else if (!Tags()) {
        Tags() = SceneDocument::Create("ui/CharacterTags.json");
        Tags()->KeepAcrossScenes();
    }
}

void CharacterTags::LateFrame()
{
    constexpr float refreshSeconds = 0.25f; // faster, nobody could read it
    // _nextRefresh starts at 0, so the first call fills the texts at once. A refresh at 10.0
    // seconds sets the next one to 10.25.
    _isRefreshing = Time::RealtimeSinceStartup() >= _nextRefresh;
    _nextRefresh = _isRefreshing ? Time::RealtimeSinceStartup() + refreshSeconds : _nextRefresh;
    const Judge* judge = Grid::JDG();
    const RecordErrorController* compared = Errors();
    const FrameRecordDiff* errors = compared ? &compared->LastFrameDiff() : nullptr;
    for (PlayerCourtSides side : {PlayerCourtSides::BottomPlayer, PlayerCourtSides::TopPlayer}) {
        const Character* character = judge ? judge->GetCharacter(side) : nullptr;
        std::string text;
        if (character && errors) {
            text = IsBottom(side) ? Format("{0:0.000000} {1:0.0000}", errors->BottopCharacterPositionError,
                                           errors->BottomCharacterRotationError)
                                  : Format("{0:0.000000} {1:0.0000}", errors->TopCharacterPositionError,
                                           errors->TopCharacterRotationError);
        } else if (character && _isRefreshing) {
            // Gathered only when it will be used: between refreshes the text stays empty, and
            // Compare leaves the label as it is.
            text = TextOf(*character);
        }
        // Without a character the place is empty, which hides the tag.
        Compare(EnumName(side), character ? std::optional(character->RootTransform().Position()) : std::nullopt,
                Markup(text));
    }
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    Compare("Ball", ball ? std::optional(ball->Position()) : std::nullopt,
            Markup(!ball    ? ""
                   : errors ? Format("{0:0.000000}", errors->BallPositionError)
                            : ball->GetBallInfo()));
    // `of` selects the part of the recorded frame. Without a comparison there is no place, so the
    // three marks disappear.
    auto mark = [&](const char* name, auto of) {
        Place(name, compared ? std::optional((compared->LastRecordedFrame().*of).Position) : std::nullopt);
    };
    mark("BottomPlayer recorded", &GameFrame::BottomPlayer);
    mark("TopPlayer recorded", &GameFrame::TopPlayer);
    mark("Ball recorded", &GameFrame::Ball);
}

void CharacterTags::Compare(std::string_view tag, std::optional<Vector3> place, const Markup& text)
{
    constexpr Vector2 beside{26.0f, 0.0f};
    // Placed first, because Place decides whether the element is active. One that comes into view
    // between two refreshes shows its former text until the next.
    SceneObject& element = Place(tag, place, beside);
    if (element.IsActive() && _isRefreshing) {
        element.Get<Label>()->SetText(text);
    }
}

SceneObject& CharacterTags::Place(std::string_view name, std::optional<Vector3> place, Vector2 beside)
{
    // The child is used unchecked, so the document must contain an element for each name that
    // LateFrame passes.
    SceneObject& element = *Object().Child(name);
    const Camera* camera = Camera::Main();
    // A missing camera or place gives z = 0, which hides the element just like a point behind the
    // camera.
    Vector3 point = camera && place ? camera->WorldToScreenPoint(*place) : Vector3::Zero();
    element.SetActive(point.z > 0.0f);
    // Screen pixels become canvas points before the offset is added, so the 26 to the right are
    // points too.
    element.Get<Box>()->Look.shift = Canvas::ToPoints({point.x, point.y}) + beside;
    return element;
}

} // namespace Orvanne::Kestrune
