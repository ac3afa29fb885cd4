#pragma once

#include "engine/ui/ListView.h"
#include "game/data/tables/TrainingMode.h"

namespace Orvanne {
class Label;
struct PointerEvent;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CardView;
class FaceView;
class PriceView;

/// A way to train, with its coach: what it costs, or how often it is free today.
class TrainingModeListItem final : public ListItem<TrainingMode>
{
public:
    static void Describe(Fields& fields);

    void Frame() override;

private:
    void OnSetData() override;
    void OnSelected(bool isSelected) override;
    void ShowPrice();

    Ref<CardView> _card;
    Ref<FaceView> _portrait;
    Ref<PriceView> _cost;
    Ref<Label> _free;
    int _oldTrainings = -1;
};

/// The coach's page of training matches.
class TrainingTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    const TrainingMode& SelectedTrainingMode() const;
    void Refresh();
    void OnStartTrainingClicked();
    void OnPointer(PointerEvent& event) { _idle = 0.0f; }

    Ref<ListView> _trainingModes;
    Ref<Label> _message;
    Ref<Button> _start;
    Ref<PriceView> _price;
    int64_t _shownSecond = 0;
    /// Seconds since the player has touched anything.
    float _idle = 0.0f;
};

} // namespace Orvanne::Kestrune
