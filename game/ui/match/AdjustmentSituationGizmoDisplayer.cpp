/*
 * Draws the places of the last adjustment situation over the picture as flat dots. The adjustment
 * event stores the situation, a new serve, a goal or the match's end empties it, and Paint draws
 * what is stored whenever Graphics asks. Whether it shows is a question of the developer's wish
 * first and the match type second.
 */
#include "game/ui/match/AdjustmentSituationGizmoDisplayer.h"

#include "engine/data/EnumNames.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AdjustmentSituationGizmoDisplayer> adjustmentSituationGizmoDisplayerType;

constexpr Color CharacterTargetPosColor{0.992f, 0.467f, 1.0f, 1.0f};
constexpr Color SelectedCharacterTargetPosColor{0.678f, 0.016f, 0.824f, 1.0f};
constexpr Color BallReturnPointColor{0.357f, 0.973f, 1.0f, 1.0f};
constexpr Color SelectedBallReturnPointColor{0.067f, 0.549f, 0.835f, 1.0f};
constexpr Color PointGivenUpColor{0.15f, 0.15f, 0.15f, 1.0f};

/// None until he has said something.
std::optional<bool>& WantedByDeveloper()
{
    static ProcessState<std::optional<bool>> wanted;
    return *wanted;
}

/// False behind the camera, and for a place that was never found.
bool Dot(Painter& painter, Vector3 place, float size, Color color)
{
    Vector3 screen = Camera::Main()->WorldToScreenPoint(place);
    // A point behind the camera can still get screen coordinates, so depth has to be tested as
    // well; NaN or infinity would make a broken rectangle.
    bool isSeen = std::isfinite(screen.x) && std::isfinite(screen.y) && screen.z > 0.0f;
    if (isSeen) {
        painter.Fill({screen.x - 0.5f * size, screen.y - 0.5f * size, size, size}, color);
    }
    return isSeen;
}

} // namespace

bool AdjustmentSituationGizmoDisplayer::IsDisplayAdsutmentPoints()
{
    // An explicit wish wins in both directions: false hides the dots even in free practice. Only
    // while nothing was said does the match type decide.
    return WantedByDeveloper().value_or(Grid::JDG() && IsFreePractice(Grid::JDG()->CurrentAndLastMatchType()));
}
void AdjustmentSituationGizmoDisplayer::SetIsDisplayAdsutmentPoints(bool isDisplayed)
{
    WantedByDeveloper() = isDisplayed;
}

void AdjustmentSituationGizmoDisplayer::Enabled()
{
    // The situation is copied into _situation, because Paint comes later than the event and more
    // than once.
    Listen(CharacterAutoAdjustment::AutoAdjustment_E, &AdjustmentSituationGizmoDisplayer::OnAdjustmentSituation);
    Listen(Judge::NewServeStarted, &AdjustmentSituationGizmoDisplayer::Clear);
    Listen(Judge::GoalScored, &AdjustmentSituationGizmoDisplayer::Clear);
    Listen(Judge::MatchEnded, &AdjustmentSituationGizmoDisplayer::Clear);
    Listen(Graphics::Paint_E, &AdjustmentSituationGizmoDisplayer::Paint);
}

void AdjustmentSituationGizmoDisplayer::Paint(Painter& painter)
{
    // With no points to meet the ball, those given up aren't drawn either.
    if (_situation.AdjustmentPoints.empty() || !IsDisplayAdsutmentPoints() || !Camera::Main()) {
        return;
    }
    // Drawn first, so that the places still possible lie above them.
    for (const auto& point : _situation.PointsGivenUp) {
        Dot(painter, point->BallReturnPos, 10.0f, PointGivenUpColor);
    }
    constexpr int dropDots = 6;
    for (const auto& point : _situation.AdjustmentPoints) {
        bool isSelected = point == _situation.SelectedAdjustmentPoint;
        Color color = isSelected ? SelectedBallReturnPointColor : BallReturnPointColor;
        // Without a visible ball point the whole group is left out: drop line, character and name.
        if (!Dot(painter, point->BallReturnPos, 12.0f, color)) {
            continue;
        }
        for (int i = 0; i < dropDots; ++i) {
            Vector3 below = point->BallReturnPos;
            // Small dots from height 0 up to five sixths of the way: for a ball at 1.2 they lie at
            // 0, 0.2, 0.4, 0.6, 0.8 and 1.0. The large dot is the top one.
            below.y *= static_cast<float>(i) / dropDots;
            Dot(painter, below, 3.0f, color);
        }
        Dot(painter, point->CharacterPos, 12.0f,
            isSelected ? SelectedCharacterTargetPosColor : CharacterTargetPosColor);
        if (isSelected) {
            Vector3 screen = Camera::Main()->WorldToScreenPoint(point->BallReturnPos);
            // Static, so the font is loaded once, when the first name is drawn.
            static const std::shared_ptr<const Font> font = Font::Load("Lato-Bold");
            painter.Text(font->Shape(EnumName(point->PointType)), {screen.x + 10.0f, screen.y}, 18.0f, Color::White());
        }
    }
}

} // namespace Orvanne::Kestrune
