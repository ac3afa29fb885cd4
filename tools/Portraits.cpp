// portraits FILE.png [--size 240x300] [--from 0.5,0.05,1.1] [--above 0.06] [--people 10] [--seconds 0.9] [STATE…]: the
// players' bodies from close up, a row for each, a column for each of the states that they are in. `--from` is where
// the camera stands, seen from the point that it looks at, which is so many metres above the neck.

#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneDocument.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"
#include "game/match/animation/clips/AthleteAnimations.h"
#include "game/match/characters/CharacterBody.h"
#include "tools/FilmStrip.h"
#include "tools/OffScreen.h"

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr double Frame = 1.0 / 30.0;

Animator& Create(const std::shared_ptr<const CharacterSkinInfo>& character, int number)
{
    SceneObject& object = SceneObject::Create("Person " + std::to_string(number));
    object.Transform().SetPosition({1.0f, 0.0f, -8.0f});
    auto& animator = object.Add<Animator>([](Animator& made) { made.SetController(AthleteAnimations::Controller()); });
    animator.SetApplyRootMotion(false);
    auto& body = object.Add<CharacterBody>();
    body.SetCharacter(character);
    for (const auto* outfit : {&character->DefaultTop, &character->DefaultBottom, &character->DefaultShoes,
                               &character->DefaultHeadband, &character->DefaultArmband}) {
        if (outfit->Item) {
            body.TakeClothingItem(std::make_shared<Brisquell::EquipmentCardInstance>(outfit->Item));
        }
    }
    return animator;
}

void Run(const Tools::Options& options, const std::string& file, const std::vector<std::string>& states)
{
    Tools::OpenOffScreen(options);
    SceneDocument::Create("scenes/stadiums/Summer.json");
    std::vector<Animator*> people;
    for (const auto& character : GameData::Instance().Characters) {
        if (character->IsPlayable && static_cast<int>(people.size()) < options.Number("people")) {
            people.push_back(&Create(character, static_cast<int>(people.size())));
        }
    }
    SceneObject& eye = SceneObject::Create("View");
    eye.SetTag("MainCamera");
    eye.Add<Camera>().SetFieldOfView(20.0f);
    Tools::FilmStrip strip;
    for (Animator* person : people) {
        for (Animator* other : people) {
            other->Object().Get<CharacterBody>()->SetVisibility(other == person);
        }
        for (const std::string& state : states) {
            if (!person->HasState(NameHash(state))) {
                throw std::runtime_error("Nobody has a state " + state);
            }
            person->CrossFade(NameHash(state), 0.2f);
            for (double time = 0.0; time < std::stod(options.Text("seconds")); time += Frame) {
                Vector3 target = person->ClipPoint(HumanBone::Head, Vector3::Up() * std::stof(options.Text("above")));
                eye.Transform().SetPosition(target + options.Point("from"));
                eye.Transform().LookAt(target);
                Loop::Frame(Frame);
            }
            strip.Take();
        }
    }
    strip.Save(file, static_cast<int>(states.size()));
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(
        count, words,
        "portraits FILE.png [--size 240x300] [--from X,Y,Z] [--above METRES] [--people N] [--seconds S] [STATE…]",
        {{"size", "240x300"}, {"from", "0.3,0.05,1.5"}, {"above", "0.06"}, {"people", "10"}, {"seconds", "0.9"}});
    std::string file = options.TakeWord();
    std::vector<std::string> states;
    while (options.HasWord()) {
        states.push_back(options.TakeWord());
    }
    if (states.empty()) {
        states = {"Relaxed_4", "Ready", "WinMatch", "WinShotForehand", "LoseMatch", "Talk_1"};
    }
    Run(options, file, states);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
