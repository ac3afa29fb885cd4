/*
 * Fills one window with one of three pages: numbered tips, controls, or questions with answers.
 * Each page starts with Open, which sets the title and removes the entries of the page before, and
 * then calls Add once per entry. Without that clearing, pages would pile up below each other.
 */
#include "game/ui/help/TipsWindow.h"

#include "engine/ui/ScrollArea.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TipData.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TipsWindow> tipsWindowType;

using Texts = LocalizationManager;

constexpr const char* Controls[] = {"serve", "shot", "recovery", "quickrecovery", "lobshot", "sliceshot", "powershot"};
/// What players ask most, the first questions first.
constexpr const char* Questions[] = {"energy", "out", "stronger", "league", "boosts", "opponents", "cutoff", "paid"};

} // namespace

void TipsWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Title", &TipsWindow::_title)("Window", &TipsWindow::_window)("Entries", &TipsWindow::_entries);
    fields.FindByName();
}

void TipsWindow::Show()
{
    TipsWindow& window = Open("tips.title");
    int number = 0;
    for (const TipData& tip : GameData::Instance().Tips) {
        if (ActiveInputType() != InputType::Gamepad || !tip.DontShowWithGamepad) {
            // The number goes up only for tips that are shown, so there are no gaps: if the second
            // of three is left out with a gamepad, the others are 1 and 2.
            window.Add(std::to_string(++number), tip.LocalizedText());
        }
    }
}

void TipsWindow::ShowControls()
{
    TipsWindow& window = Open("controls.title");
    for (const char* control : Controls) {
        // "serve" becomes controls.serve for the heading and controls.serve.desc for the text, so
        // a new entry in Controls needs both keys.
        std::string key = std::string("controls.") + control;
        window.Add(Texts::Text(key), Texts::TextForInput(key + ".desc"));
    }
}

void TipsWindow::ShowAnswers()
{
    TipsWindow& window = Open("help.faq");
    for (const char* question : Questions) {
        // Here the second key ends differently: questions.energy goes with
        // questions.energy.answer.
        std::string key = std::string("questions.") + question;
        window.Add(Texts::Text(key), Texts::TextForInput(key + ".answer"));
    }
}

TipsWindow& TipsWindow::Open(const char* title)
{
    auto& window = UIManager::Open<TipsWindow>();
    window._title->SetKey(title);
    window._window->SetPosition(0.0f); // the last page may have been read to its end
    // Runs until the list is empty, so it counts on Destroy taking the entry out of Children() at
    // once.
    while (!window._entries->Children().empty()) {
        window._entries->Children().back()->Destroy();
    }
    return window;
}

void TipsWindow::Add(const std::string& title, const Markup& text)
{
    // The row must have children named Name and Text, each with a Label, as neither is checked.
    SceneObject& entry = SceneDocument::Create("ui/rows/Tip.json", _entries.Get());
    entry.Child("Name")->Get<Label>()->SetText(title);
    entry.Child("Text")->Get<Label>()->SetText(text);
}

void TipsWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
