/*
 * Lets the player pick a training mode and start a match with it. The list items and the page both
 * build a fresh TrainingOffer whenever they need one, so prices, free trainings and the start
 * button follow the clock. A change of selection, a newly hired coach or a new second leads to
 * Refresh, and the click checks the offer once more before the match starts. The page also counts
 * the seconds without a touch and shakes the start button when they add up.
 */
#include "game/ui/coach/TrainingTabPage.h"

#include "engine/input/Input.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/coach/TrainingOffers.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CardView.h"
#include "game/ui/look/FaceView.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/PriceView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TrainingTabPage> trainingTabPageType;
const SceneType<TrainingModeListItem> trainingModeListItemType;

TrainingOffer OfferOf(const TrainingMode& mode)
{
    return TrainingOffer::Of(mode, Player(), PlayerController::Now());
}

/// What he has played last. Whom the coach has just invited comes for what is free.
const TrainingMode& FirstChoice()
{
    bool isInvited = TutorialManager::Instance().IsStepOpened(TutorialStepId::AdaptivePlayTutorial);
    return isInvited ? *GameData::Instance().GetTrainingMode(TrainingType::Basic)
                     : Commands::LastOrDefaultTrainingMode();
}

} // namespace

void TrainingModeListItem::Describe(Fields& fields)
{
    using Me = TrainingModeListItem;
    Button::Describe(fields);
    fields("Card", &Me::_card)("Portrait", &Me::_portrait)("Cost", &Me::_cost)("Free", &Me::_free);
    fields.FindByName();
}

void TrainingModeListItem::OnSetData()
{
    auto coach = Commands::TrainingCoach();
    _card->SetPaint(Data().Type == TrainingType::Advanced ? "legendary" : "common");
    _card->SetName(LocalizationManager::Text(Data().NameKey));
    _card->HideNeed();
    // Without a coach, or with one who has no character, the portrait is left as it is.
    if (coach && coach->Character) {
        _portrait->SetCharacter(*coach->Character);
    }
    _cost->SetPrice(Data().Price);
    ShowPrice();
}

// The count of free trainings and the price share one place: with 2 free the count shows, with 0
// the price. The count is kept so that Frame can tell when it has changed.
void TrainingModeListItem::ShowPrice()
{
    _oldTrainings = OfferOf(Data()).FreeTrainings;
    _free->SetText(LocalizationManager::Format("coach.training.free.format", _oldTrainings));
    _free->Object().SetActive(_oldTrainings > 0);
    _cost->Object().SetActive(_oldTrainings < 1);
}

// The count is -1 until OnSetData has run, which keeps Frame from asking for an offer before there
// is data. After that the texts are written again just when the number differs.
void TrainingModeListItem::Frame()
{
    // One comes back while he looks.
    if (_oldTrainings >= 0 && OfferOf(Data()).FreeTrainings != _oldTrainings) {
        ShowPrice();
    }
}

void TrainingModeListItem::OnSelected(bool isSelected)
{
    _card->SetChosen(isSelected);
}

void TrainingTabPage::Describe(Fields& fields)
{
    using Me = TrainingTabPage;
    fields("TrainingModes", &Me::_trainingModes)("Description", &Me::_message)("Start", &Me::_start);
    fields("StartPrice", &Me::_price);
    fields("OnStartTrainingClicked", &Me::OnStartTrainingClicked);
    fields.FindByName();
}

void TrainingTabPage::Enabled()
{
    Listen(_trainingModes->SelectionChanged, &TrainingTabPage::Refresh);
    Listen(PlayerController::CoachHired, &TrainingTabPage::Refresh);
    Listen(Input::Pointer_E, &TrainingTabPage::OnPointer);
    _idle = 0.0f;
    const std::vector<TrainingMode>& modes = GameData::Instance().TrainingModes;
    _trainingModes->SetData(modes);
    // The index is the distance between two addresses, so FirstChoice has to return an element of
    // this very vector and not a copy: the third mode gives 2.
    _trainingModes->SetSelectedIndex(static_cast<int>(&FirstChoice() - modes.data()));
    // Called directly, so the page is filled even if setting the index raises no event.
    Refresh();
}

const TrainingMode& TrainingTabPage::SelectedTrainingMode() const
{
    // A negative index, as when nothing is selected, counts as the first mode. The table must hold
    // at least one.
    return GameData::Instance().TrainingModes[static_cast<size_t>(std::max(_trainingModes->SelectedIndex(), 0))];
}

void TrainingTabPage::Refresh()
{
    // Whole seconds: 12000 and 12999 ms both give 12, so Frame refreshes once when the second
    // changes and not in every frame.
    _shownSecond = PlayerController::Now() / 1000;
    const TrainingMode& mode = SelectedTrainingMode();
    _message->Object().SetActive(mode.Type == TrainingType::Advanced);
    TrainingOffer offer = OfferOf(mode);
    // Lack of coins doesn't disable the button: the click then leads to the window about missing
    // coins.
    _start->SetInteractable(offer.IsAvailable);
    _price->SetPrice(offer.FreeTrainings > 0 ? Price::Zero : mode.Price);
}

/// Who looks around for long is shown what to do.
void TrainingTabPage::Frame()
{
    constexpr float patience = 6.0f;
    if (PlayerController::Now() / 1000 != _shownSecond) {
        Refresh(); // a free training may come back
    }
    _idle += Time::UnscaledDeltaTime();
    // While the button is disabled the time keeps adding up, so the shake comes as soon as it can
    // be pressed. Setting the time back to 0 repeats the shake every six seconds until a touch.
    if (_idle >= patience && _start->IsInteractable()) {
        _idle = 0.0f;
        Box::Appearance& look = _start->Object().Get<Box>()->Look;
        // The scale swells to 1.07 halfway and returns to 1; the angle swings twice to both sides
        // and fades out to 0, so the button ends as it began. The lambda holds a reference to the
        // look, so the box must outlive the tween.
        StartRoutine(Tween(0.9f, Ease::Linear, [&look](float part) {
            look.scale = 1.0f + 0.07f * std::sin(Pi * part);
            look.angle = 2.5f * std::sin(4.0f * Pi * part) * (1.0f - part);
        }));
    }
}

void TrainingTabPage::OnStartTrainingClicked()
{
    const TrainingMode& mode = SelectedTrainingMode();
    if (Grid::SEC()->IsMatchStarting()) {
        return;
    }
    // Worked out anew, since a free training or the coins may have changed since the page was last
    // refreshed.
    if (!OfferOf(mode).CanPay) {
        ShowNotEnoughCoins(mode.Price);
        return;
    }
    AnalyticsSystem::LogAppEvent("OnPlay_button_clicked", {{"placement", "TrainingTabPage"}});
    Commands::SetLastTrainingMode(mode);
    UIManager::CloseWindow("CoachWindow");
    // The mode refers to the game's tables and not to this page, so it is still valid after the
    // window has been closed.
    Grid::SEC()->StartTrainingMatch(Commands::TrainingCoach(), mode.Type);
}

} // namespace Orvanne::Kestrune
