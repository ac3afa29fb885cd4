#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"

#include <memory>
#include <vector>

namespace Orvanne {
class Box;
class IconView;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class BoostInstance;
class BoostManager;
class CardView;
struct NewServeEventArgs;
struct ServeEndEventData;
struct SetHitPointEventArgs;

/// Before each of his serves the player may take one of his boosts: the card that he has, and the others in a row that
/// slides in from the edge. A point in which it has helped costs a card.
class BoostSelectionMenu final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    using Boost = std::shared_ptr<BoostInstance>;

    void OnNewServe(const NewServeEventArgs& args);
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void OnServeEnd(const ServeEndEventData& args);
    void BeginAnew();

    void ToggleBoostsPanel();
    void ShowBoostsList();
    void HideBoostsList();
    void CloseMenu();
    std::vector<Boost> BoostsToShow() const;
    CardView& Card(size_t index);
    void Choose(const Boost& boost);
    void ShowChosen();
    Routine Slide(float from, float to);
    Task<> Consume(Boost boost);

    /// Of the local player; none before his match.
    static BoostManager* Manager();

    Ref<SceneObject> _menu;
    Ref<CardView> _chosen;
    Ref<Box> _choice;
    Ref<Box> _cardsRow;
    Ref<IconView> _arrow;
    std::vector<CardView*> _cards;
    std::vector<Boost> _boostsToShow;
    /// The last point took its last card.
    Boost _usedUp;
    bool _isListOpen = false;
    RoutineHandle _sliding;
};

} // namespace Orvanne::Kestrune
