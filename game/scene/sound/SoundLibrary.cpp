#include "game/scene/sound/SoundLibrary.h"

#include "engine/runtime/ProcessState.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/KeptFile.h"
#include "game/scene/sound/BirdSynthesis.h"
#include "game/scene/sound/CrowdSynthesis.h"
#include "game/scene/sound/FireworkSynthesis.h"
#include "game/scene/sound/InterfaceSynthesis.h"
#include "game/scene/sound/MusicSynthesis.h"
#include "game/scene/sound/SoundSynthesis.h"

#include <atomic>
#include <cstring>
#include <mutex>
#include <thread>

namespace Orvanne::Kestrune {

namespace {

using Clip = std::shared_ptr<const AudioClip>;
using Clips = SoundLibrary::Clips;

struct Recipe
{
    std::string name;
    int variants = 1;
    /// From a seed.
    std::function<Clip(int)> make;
    /// In `content/music`, for tunes.
    std::string score = {};

    KeptFile File() const
    {
        std::string measures = name;
        if (!score.empty()) {
            measures += Files::ReadText(Folders::Content() / "music" / (score + ".json")).value_or("");
        }
        return {Folders::Data() / "cache" / "sounds" / name, measures};
    }
};

Recipe TuneOf(const std::string& name)
{
    return {"Music." + name, 1, [name](int) { return MusicSynthesis::Play(name); }, name};
}

std::function<Clip(int)> Stroke(SoundSynthesis::Stroke stroke)
{
    return [stroke](int seed) {
        SoundSynthesis::Stroke another = stroke;
        another.seed = seed;
        return SoundSynthesis::RacketHit(another);
    };
}

std::function<Clip(int)> Applause(int people, int cheers, float seconds, float loudness)
{
    return [=](int seed) { return CrowdSynthesis::Applause(people, cheers, seconds, loudness, seed); };
}

const std::vector<Recipe>& Recipes()
{
    using Ball = SoundSynthesis;
    using Crowd = CrowdSynthesis;
    using Screen = InterfaceSynthesis;
    using Bird = BirdSynthesis;
    using enum SurfaceType;
    static const std::vector<Recipe> recipes{
        // In the order in which a new player needs them: the first is asked for by his first touch.
        {"ScoreTurn", 4, Screen::ScoreTurn},
        {"Tap", 6, Screen::Tap},
        {"Flick", 5, Screen::Flick},
        {"RollingBall", 2, Screen::RollingBall},
        {"CardTurn", 2, [](int seed) { return Screen::CardTurn(false, seed); }},
        {"CardTurn.Back", 2, [](int seed) { return Screen::CardTurn(true, seed); }},
        {"CardDown", 2, Screen::CardDown},
        {"CardSlap", 2, Screen::CardSlap},
        {"Upgrade", 1, Screen::Upgrade},
        {"NewSkill", 1, Screen::NewSkill},
        {"Coins", 4, Screen::Coins},
        {"Coin", 6, Screen::Coin},
        {"Reward", 2, Screen::Reward},
        {"Success", 2, Screen::Success},
        {"Tick", 2, Screen::Tick},
        {"Clothes", 2, Screen::Clothes},
        {"Strings", 2, Screen::Strings},
        {"BallCan", 1, Screen::BallCan},
        {"Purchase", 1, Screen::Purchase},
        {"Refusal", 2, Screen::Refusal},

        {"Stroke", 10, Stroke({.hardness = 0.55f, .brush = 0.2f, .loudness = -15.0f})},
        {"Stroke.Perfect", 9, Stroke({.hardness = 0.8f, .brush = 0.15f, .loudness = -13.5f})},
        {"Stroke.Power", 8,
         Stroke({.hardness = 1.0f, .brush = 0.25f, .pitch = 0.72f, .thump = 1.1f, .crack = 0.8f, .loudness = -12.0f})},
        {"Stroke.Mistimed", 4, Stroke({.hardness = 0.4f, .brush = 0.2f, .offCentre = 0.45f, .loudness = -16.0f})},
        {"Stroke.Frame", 3, Stroke({.hardness = 0.35f, .brush = 0.1f, .offCentre = 1.0f, .loudness = -17.0f})},
        {"Stroke.Slice", 5, Stroke({.hardness = 0.3f, .brush = 1.0f, .loudness = -18.0f})},
        {"Stroke.Volley", 4, Stroke({.hardness = 0.45f, .brush = 0.0f, .offCentre = 0.1f, .loudness = -16.0f})},
        {"Stroke.Lob", 4, Stroke({.hardness = 0.25f, .brush = 0.45f, .loudness = -18.0f})},
        {"Stroke.Serve", 8,
         Stroke({.hardness = 0.95f, .brush = 0.2f, .thump = 0.5f, .crack = 0.6f, .loudness = -12.5f})},
        {"Stroke.Smash", 4,
         Stroke({.hardness = 1.0f, .brush = 0.0f, .pitch = 1.25f, .thump = 0.3f, .crack = 1.1f, .loudness = -12.0f})},
        {"Effort.Man", 8, [](int seed) { return Crowd::Effort(false, seed); }},
        {"Effort.Woman", 8, [](int seed) { return Crowd::Effort(true, seed); }},
        {"Bounce.Acrilic", 10, [](int seed) { return Ball::Bounce(Acrilic, seed); }},
        {"Bounce.Clay", 10, [](int seed) { return Ball::Bounce(Clay, seed); }},
        {"Bounce.Grass", 10, [](int seed) { return Ball::Bounce(Grass, seed); }},
        {"Net", 5, [](int seed) { return Ball::Net(false, seed); }},
        {"Net.Cord", 4, [](int seed) { return Ball::Net(true, seed); }},
        {"Toss", 2, Ball::Toss},
        {"Catch", 2, Ball::Catch},
        {"Step.Acrilic", 8, [](int seed) { return Ball::Step(Acrilic, seed); }},
        {"Step.Clay", 8, [](int seed) { return Ball::Step(Clay, seed); }},
        {"Step.Grass", 8, [](int seed) { return Ball::Step(Grass, seed); }},
        {"Brake.Acrilic", 8, [](int seed) { return Ball::Brake(Acrilic, seed); }},
        {"Brake.Clay", 5, [](int seed) { return Ball::Brake(Clay, seed); }},
        {"Brake.Grass", 4, [](int seed) { return Ball::Brake(Grass, seed); }},
        {"Swing", 5, Ball::Swing},
        {"Bird.Blackbird", 9, Bird::Blackbird},
        {"Bird.Tit", 5, Bird::Tit},

        {"Murmur.Left", 1, [](int) { return Crowd::Murmur(23.3f, 1); }},
        {"Murmur.Right", 1, [](int) { return Crowd::Murmur(28.9f, 2); }},
        {"Gasp", 4, Crowd::Gasp},
        {"Sigh", 6, Crowd::Sigh},
        {"Call", 12, Crowd::Call},
        {"Applause", 6, Applause(60, 0, 4.4f, -26.5f)},
        {"Applause.Strong", 4, Applause(130, 8, 6.2f, -26.5f)},
        {"Applause.Long", 4, Applause(200, 30, 10.0f, -27.5f)},
        {"Applause.Cup", 2, Applause(220, 70, 11.0f, -25.5f)},
        {"Firework.Rise", 4, FireworkSynthesis::Rise},
        {"Firework.Burst", 6, FireworkSynthesis::Burst},

        TuneOf("Terrace"),
        TuneOf("Evening"),
        TuneOf("Morning"),
        TuneOf("WalkOn"),
        TuneOf("Tunnel"),
        TuneOf("Flags"),
        TuneOf("NextTime"),
        TuneOf("WayHome"),
    };
    return recipes;
}

const Recipe& RecipeOf(const std::string& name)
{
    auto recipe = std::find_if(Recipes().begin(), Recipes().end(), [&](const Recipe& one) { return one.name == name; });
    if (recipe == Recipes().end()) {
        throw std::invalid_argument("There is no sound " + name);
    }
    return *recipe;
}

// In the file: for each clip the number of its samples, then these.

Bytes Write(const Clips& clips)
{
    Bytes file;
    auto append = [&file](const void* data, size_t size) {
        const auto* bytes = static_cast<const uint8_t*>(data);
        file.insert(file.end(), bytes, bytes + size);
    };
    for (const Clip& clip : clips) {
        auto count = static_cast<uint32_t>(clip->Samples().size());
        append(&count, sizeof(count));
        append(clip->Samples().data(), count * sizeof(int16_t));
    }
    return file;
}

Clips Read(ByteView file)
{
    Clips clips;
    while (!file.empty()) {
        uint32_t count = 0;
        std::memcpy(&count, file.data(), sizeof(count));
        std::vector<int16_t> samples(count);
        std::memcpy(samples.data(), file.data() + sizeof(count), count * sizeof(int16_t));
        clips.push_back(std::make_shared<AudioClip>(std::move(samples)));
        file = file.subspan(sizeof(count) + count * sizeof(int16_t));
    }
    return clips;
}

Clips Make(const Recipe& recipe, const KeptFile& kept)
{
    if (std::optional<Bytes> file = kept.Read()) {
        return Read(*file);
    }
    Clips clips;
    for (int seed = 1; seed <= recipe.variants; ++seed) {
        clips.push_back(recipe.make(seed));
    }
    kept.Write(Write(clips));
    return clips;
}

/// Made by who needs it first: whoever hears it now doesn't wait for all those that were planned before it.
class Sound
{
public:
    explicit Sound(const Recipe& recipe) : _recipe(recipe), _kept(recipe.File()) {}

    const Clips& Take()
    {
        std::call_once(_making, [this] {
            _clips = Make(_recipe, _kept);
            _isMade = true;
        });
        return _clips;
    }
    bool IsMade() const { return _isMade; }

private:
    const Recipe& _recipe;
    KeptFile _kept;
    std::once_flag _making;
    std::atomic<bool> _isMade = false;
    Clips _clips;
};

struct Shelf
{
    std::map<std::string, Sound> sounds;
    /// Makes one after the other. Its end waits only for the one that it is at.
    std::jthread worker;
};

Shelf& TheShelf()
{
    static ProcessState<Shelf> shelf;
    return *shelf;
}

} // namespace

std::vector<std::string> SoundLibrary::Names()
{
    std::vector<std::string> names;
    for (const Recipe& recipe : Recipes()) {
        names.push_back(recipe.name);
    }
    return names;
}

void SoundLibrary::Prepare()
{
    std::vector<Sound*> planned;
    for (const Recipe& recipe : Recipes()) {
        if (recipe.score.empty()) {
            if (auto [sound, isNew] = TheShelf().sounds.try_emplace(recipe.name, recipe); isNew) {
                planned.push_back(&sound->second);
            }
        }
    }
    if (!planned.empty()) {
        TheShelf().worker = std::jthread([planned = std::move(planned)](const std::stop_token& stop) {
            for (auto sound = planned.begin(); sound != planned.end() && !stop.stop_requested(); ++sound) {
                (*sound)->Take();
            }
        });
    }
}

const SoundLibrary::Clips& SoundLibrary::Find(const std::string& name)
{
    auto& sounds = TheShelf().sounds;
    auto sound = sounds.find(name);
    if (sound == sounds.end()) {
        sound = sounds.try_emplace(name, RecipeOf(name)).first;
    }
    return sound->second.Take();
}

std::string SoundLibrary::NameOf(const AudioClip& clip)
{
    for (auto& [name, sound] : TheShelf().sounds) {
        if (!sound.IsMade()) {
            continue;
        }
        const Clips& clips = sound.Take();
        for (size_t i = 0; i < clips.size(); ++i) {
            if (clips[i].get() == &clip) {
                return name + "." + std::to_string(i + 1);
            }
        }
    }
    return "Music";
}

std::shared_ptr<const AudioClip> SoundLibrary::Load(const std::string& tune)
{
    const Recipe& recipe = RecipeOf(tune);
    return Make(recipe, recipe.File()).front();
}

} // namespace Orvanne::Kestrune
