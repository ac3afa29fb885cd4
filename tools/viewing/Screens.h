#pragma once

#include "engine/data/EnumNames.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Gamepad.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/ads/AdvertScreen.h"
#include "game/ads/Sponsor.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationManager.h"
#include "game/scene/club/ClubPeople.h"
#include "game/session/GameLoading.h"
#include "game/session/ISessionScreens.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FocusRing.h"
#include "game/ui/meta/AdvertScreens.h"
#include "game/ui/meta/GameScreens.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/LoadingScreen.h"
#include "services/IAdsService.h"

#include <sstream>
#include <unistd.h>

// Opens screens and uses them.
namespace Orvanne::Tools {

using namespace Kestrune;

inline void DrawFrames(int count)
{
    for (int i = 0; i < count; ++i) {
        Loop::Frame(1.0 / 30.0);
    }
    Graphics::Screenshot(); // waits for the device
}

/// Windows and screens as the game shows them, everything else as its document has it.
inline void ShowScreen(const std::string& name)
{
    std::string file = name.substr(name.find('/') + 1);
    if (name == "news") {
        UIManager::ShowScreen("MainScreen");
        for (int frame = 0; frame < 300 && !UIManager::IsAnyWindowOpened(); ++frame) {
            IdleOffer::OfferNext();
            Loop::Frame(1.0 / 30.0);
            usleep(1000);
        }
        if (!UIManager::IsAnyWindowOpened()) {
            throw std::runtime_error("There is no news");
        }
    } else if (name == "survey-invitation") {
        NotificationManager::AddCustomNotificaton(std::make_shared<SurveyNotification>());
        ShowScreen("news");
    } else if (auto hint = EnumFromName<TutorialStepId>(name)) {
        UIManager::ShowScreen("MainScreen");
        TutorialManager::Instance().SkipAllOpenSteps();
        if (!TutorialManager::Instance().OpenStepRequest(*hint)) {
            throw std::runtime_error("The coach can't suggest " + name + " now");
        }
    } else if (name.starts_with("sponsors/")) {
        AdvertScreen::ShowPage(Sponsor::Get(file));
    } else if (name == "advert-banner") {
        IAdvertScreens::SetCurrent(std::make_shared<AdvertScreens>());
        LoadingScreen::Show();
        IAdsService::Current().RequestBannerAsync(true);
        IAdsService::Current().ShowBanner(true);
    } else if (name.starts_with("windows/")) {
        UIManager::OpenWindow(file);
    } else if (name.starts_with("screens/")) {
        UIManager::ShowScreen(file);
    } else {
        SceneObject& screen = SceneDocument::Create("ui/" + name + ".json");
        if (!screen.Get<Box>()) {
            screen.Add<Box>();
        }
        if (!screen.Get<Canvas>()) {
            screen.Add<Canvas>();
        }
    }
}

/// Into the player's club, as after a match.
inline void GoHome()
{
    ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    GameLoading::MakeSystemScenes();
    Grid::SEC()->ReturnToClub();
    Graphics::IsDrawing() = false;
    while (!ClubPeople::Player()) {
        Loop::Frame(1.0 / 30.0);
        usleep(1000);
    }
    Graphics::IsDrawing() = true;
    UIManager::ShowScreen("MainScreen");
}

/// Whether the server will answer at all.
inline bool AreAnswersComing = true;
/// Of a frame while it waits: longer where only the game's patience has to end.
inline double WaitingFrame = 1.0 / 30.0;

/// What was opened is there, with all that comes from the server and the pictures that are made for it.
inline void Arrive()
{
    Graphics::IsDrawing() = false;
    for (int frame = 0; frame < 60 || (AreAnswersComing && Grid::Backend().HasRunningRequest() && frame < 2000);
         ++frame) {
        if (UIScreen::CurrentScreenId() == "MainScreen" && !UIManager::IsAnyWindowOpened()) {
            IdleOffer::OfferNext();
        }
        Loop::Frame(WaitingFrame);
        usleep(5000);
    }
    Graphics::IsDrawing() = true;
}

/// The button of that name, or on which the text stands.
inline Button* FindButton(const SceneObject& object, const std::string& name)
{
    if (!object.IsActiveInScene()) {
        return nullptr;
    }
    auto* label = object.Get<Label>();
    if (object.Name() == name || (label && label->Text() == name)) {
        for (const SceneObject* at = &object; at; at = at->Parent()) {
            if (auto* button = at->Get<Button>(); button && button->IsActiveAndEnabled()) {
                return button;
            }
        }
        if (auto* button = object.GetInChildren<Button>()) {
            return button;
        }
    }
    for (const auto& child : object.Children()) {
        if (Button* found = FindButton(*child, name)) {
            return found;
        }
    }
    return nullptr;
}

/// "Input=Ann"
inline void WriteInto(const std::string& field, const std::string& text)
{
    SceneObject* found = SceneObject::Find(field);
    auto* input = found ? found->Get<CustomInputField>() : nullptr;
    if (!input) {
        throw std::runtime_error("There is no field " + field + " to write into");
    }
    input->SetText(text);
}

/// "TournamentsTab,TBEV Stuttgart": one after the other.
inline void Touch(const std::string& names)
{
    std::stringstream list(names);
    for (std::string name; std::getline(list, name, ',');) {
        if (size_t equals = name.find('='); equals != name.npos) {
            WriteInto(name.substr(0, equals), name.substr(equals + 1));
            DrawFrames(2); // buttons wake up
            continue;
        }
        Button* button = nullptr;
        for (int second = 0; second < 8 && !button; ++second) { // some come late
            for (const auto& root : SceneObject::Roots()) {
                button = button ? button : FindButton(*root, name);
            }
            if (!button) {
                DrawFrames(30);
            }
        }
        if (!button) {
            throw std::runtime_error("There is no button " + name + " to touch");
        }
        button->Click();
        Arrive();
    }
}

/// "Down,Down,A": as if somebody used the screen with one.
inline void UseGamepad(const std::string& buttons)
{
    if (!buttons.empty()) {
        FocusRing::Begin();
    }
    std::stringstream list(buttons);
    for (std::string name; std::getline(list, name, ',');) {
        auto button = EnumFromName<Gamepad::Button>(name);
        if (!button) {
            throw std::runtime_error("A gamepad has no button " + name);
        }
        Gamepad::SetHeld(*button, true);
        Loop::Frame(1.0 / 30.0);
        Gamepad::SetHeld(*button, false);
        Arrive();
    }
}

} // namespace Orvanne::Tools
