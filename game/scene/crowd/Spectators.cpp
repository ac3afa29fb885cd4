/*
 * Seats a crowd on the stands and passes its mood on to the shaders. `Build` makes the materials
 * and a ring of blocks once; `Seat` then deals people to the seats and hands each block its share,
 * as pictures or as solid figures. `Fill` and `Show` deal again, because they change who comes or
 * how he is shown. `Behave` only sets values on the shared materials, so it can follow the game
 * without touching a seat.
 */
#include "game/scene/crowd/Spectators.h"

#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/crowd/SpectatorModels.h"
#include "game/scene/crowd/SpectatorPicture.h"
#include "game/scene/stadium/Stands.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Spectators> spectatorsType;

constexpr int BlockCount = 16;

ProcessState<Ref<Spectators>> current;

} // namespace

void Spectators::Describe(Fields& fields)
{
    fields("taken", &Spectators::Taken)("seed", &Spectators::Seed)("nearRows", &Spectators::NearRows);
}

void Spectators::Enabled()
{
    *current = *this;
}

Spectators* Spectators::Current()
{
    return current->Get();
}

void Spectators::Build()
{
    // Without stands there are neither materials nor blocks: `Seat` then returns at once, and
    // `Behave` has nothing to go through.
    if (!Object().Get<Stands>()) {
        return;
    }
    // In the order of `CrowdBlock::Part`, by which they are looked up here.
    _materials = {std::make_shared<Material>("spectators", Material::Blend::Cutout),
                  std::make_shared<Material>("spectatormodels"), std::make_shared<Material>()};
    for (const auto& material : _materials) {
        material->SetTwoSided(true);
        material->SetFloat("Thing", Stands::CrowdThing * 0.98f); // as the backs of the seats
    }
    Material& pictures = *_materials[CrowdBlock::Pictures];
    pictures.SetTexture("_MainTex", SpectatorPicture::Get());
    // The shader finds a picture by these: 16 people, 3 views, 32 columns and 17 rows, as 528
    // pictures fill 16.5 rows.
    pictures.SetVector("_Cells", {SpectatorPicture::People, SpectatorPicture::Views, SpectatorPicture::Columns,
                                  SpectatorPicture::Rows});
    pictures.SetFloat("_StandingStretch", SpectatorPicture::StandingStretch);
    for (int i = 0; i < BlockCount; ++i) {
        auto& block = SceneObject::Create("Block", &Object()).Add<CrowdBlock>();
        block.SetMaterials(_materials);
        block.SetCastsShadows(false);
        _blocks.emplace_back(block);
    }
    // Has to be known before `Seat`, which decides by it who is solid.
    _mode = CrowdSettings::Current().ActualRenderMode();
    Seat();
    // Gives the shaders their values before the first real mood arrives.
    Behave({}, {}, {}, {});
}

void Spectators::Fill(float taken, int seed)
{
    Taken = taken;
    Seed = seed;
    Seat();
}

void Spectators::Show(CrowdGlobalRenderMode mode)
{
    // `exchange` stores the new mode and returns the old one, so the same mode again costs
    // nothing.
    if (std::exchange(_mode, mode) != mode) {
        Seat();
    }
}

// The generator starts anew from `Seed`, and the mode has no part in what is drawn from it. So the
// same people sit on the same seats after a change of mode.
void Spectators::Seat()
{
    if (_blocks.empty()) {
        return;
    }
    bool isFull = _mode == CrowdGlobalRenderMode::Full3D;
    auto figures = isFull                                  ? CrowdBlock::Figures::Always
                   : _mode == CrowdGlobalRenderMode::Mixed ? CrowdBlock::Figures::Near
                                                           : CrowdBlock::Figures::Never;
    if (figures != CrowdBlock::Figures::Never) {
        const SpectatorModels& all = SpectatorModels::Get(); // now: in a match there is no time for it
        Material& models = *_materials[CrowdBlock::Models];
        models.SetTexture("_MainTex", all.Faces());
        models.SetTexture("_Corners", all.Places());
        models.SetFloat("_CornerCount", static_cast<float>(all.CornerCount()));
    }
    struct Block
    {
        std::vector<CrowdBlock::Spectator> far;
        std::vector<CrowdBlock::Spectator> near;
        std::vector<CrowdBlock::Chair> chairs;
    };
    std::array<Block, BlockCount> blocks;
    UniformRandom random(Seed);
    _count = 0;
    _modelledCount = 0;
    _chairCount = 0;
    int neighbour = -1;
    const auto& stands = *Object().Get<Stands>();
    for (const Stands::Seat& seat : stands.Seats()) {
        // From 0 to 1 around the centre: a seat at x = 10, z = 0 has 0.75 and belongs to block 12
        // of 16. The remainder in the next step is for exactly 1, which would be block 16 and
        // becomes 0.
        float around = std::atan2(seat.position.x, seat.position.z) / (2.0f * Pi) + 0.5f;
        Block& block = blocks[static_cast<size_t>(around * BlockCount) % BlockCount];
        bool isNear = isFull || (figures == CrowdBlock::Figures::Near && seat.row < NearRows);
        if (isNear) {
            // Before it is known whether somebody sits here: an empty seat near the court needs
            // its chair too.
            block.chairs.push_back({seat, stands.SeatWidth, stands.SeatColor});
            ++_chairCount;
        }
        if (random.Value() > Taken) {
            // After an empty seat anybody may follow.
            neighbour = -1;
            continue;
        }
        // Nobody sits beside himself.
        int person = random.Range(0, SpectatorPeople::Count - (neighbour >= 0));
        // The draw had one person fewer to choose from, and this steps over the neighbour. Beside
        // person 5, a 4 stays 4, a 5 becomes 6 and a 14 becomes 15.
        person += neighbour >= 0 && person >= neighbour;
        neighbour = person;
        ++_count;
        _modelledCount += isNear;
        CrowdBlock::Spectator spectator{seat, person};
        spectator.size = random.Range(0.92f, 1.06f);
        spectator.own = random.Value();
        spectator.light = Color::White() * random.Range(0.85f, 1.1f);
        (isNear ? block.near : block.far).push_back(spectator);
    }
    for (size_t i = 0; i < blocks.size(); ++i) {
        Block& block = blocks[i];
        _blocks[i]->Fill(block.far, std::move(block.near), std::move(block.chairs), figures);
        // A disabled crowd is dealt and counted all the same; only its blocks are switched off.
        _blocks[i]->SetEnabled(_mode != CrowdGlobalRenderMode::Disabled);
    }
}

void Spectators::Behave(const CrowdMood& mood, const CrowdMood& moodBefore, Vector3 ball, Vector3 ballBefore)
{
    // A colour serves as four numbers here, and their order is what the shaders get: clapping,
    // standing, cheering, sighing.
    auto shares = [](const CrowdMood& of) { return Color{of.clapping, of.standing, of.cheering, of.sighing}; };
    for (const auto& material : _materials) {
        material->SetVector("_Mood", shares(mood));
        material->SetVector("_MoodBefore", shares(moodBefore));
        material->SetFloat("_Watching", mood.watching);
        // Only the place on the ground, x and z, now and before; the height is left out.
        material->SetVector("_Ball", {ball.x, ball.z, ballBefore.x, ballBefore.z});
    }
}

} // namespace Orvanne::Kestrune
