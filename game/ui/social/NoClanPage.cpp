/*
 * Fills in a page with two ways into a clan, each of them a button and a text for the level that
 * is still needed. Show reads both levels from one view of the current player and hands each to
 * ShowNeeded.
 */
#include "game/ui/social/NoClanPage.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/social/ClanViews.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<NoClanPage> noClanPageType;

// A level of 0 means that nothing is missing: the button can be pressed and its text is emptied.
// With 5 it can't, and the text is formatted with the 5.
void ShowNeeded(int level, Button& button, Label& requirement)
{
    button.SetInteractable(level == 0);
    requirement.SetText(level > 0 ? LocalizationManager::Format("required.level.format", level) : "");
}

} // namespace

void NoClanPage::Describe(Fields& fields)
{
    using Me = NoClanPage;
    fields("Join", &Me::_joinClanButton)("CreateClan", &Me::_createClanButton);
    fields("JoinNeeds", &Me::_joinRequirementLabel)("CreateNeeds", &Me::_createRequirementLabel);
    fields("Create", &Me::Create);
    fields.FindByName();
}

void NoClanPage::Show()
{
    NoClanView view(Player());
    ShowNeeded(view.LevelToJoin, *_joinClanButton, *_joinRequirementLabel);
    ShowNeeded(view.LevelToCreate, *_createClanButton, *_createRequirementLabel);
}

void NoClanPage::Create()
{
    UIManager::OpenWindow("CreateClanPage");
}

} // namespace Orvanne::Kestrune
