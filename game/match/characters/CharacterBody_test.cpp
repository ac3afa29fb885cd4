#include "engine/testing/TestWorld.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/match/animation/testing/TestAthlete.h"
#include "game/match/characters/CharacterEquipment.h"
#include "game/match/characters/ClothingItem.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using Brisquell::EquipmentCardInstance;

std::shared_ptr<EquipmentCardInstance> Item(EquipmentSlot slot, std::string model, Color color = Color::White())
{
    auto card = std::make_shared<EquipmentItem>();
    card->Slot = slot;
    card->ModelMale = std::move(model);
    card->DefaultMainColor = color;
    return std::make_shared<EquipmentCardInstance>(std::move(card));
}

struct Dressing : testing::Test
{
    TestWorld world;
    BaseCharacter& character = *MakeTestAthlete(PlayerCourtSides::BottomPlayer).Object().Get<Character>();
    CharacterBody& body = *character.Body();

    Dressing()
    {
        auto skin = std::make_shared<CharacterSkinInfo>();
        skin->ModelName = "man";
        body.SetCharacter(skin);
    }

    std::string Worn() const
    {
        std::string worn;
        for (EquipmentSlot slot :
             {EquipmentSlot::Top, EquipmentSlot::Bottom, EquipmentSlot::Shoes, EquipmentSlot::Headband}) {
            const ClothingItem* item = body.GetItemForSlot(slot);
            worn += (item ? item->Object().Name() : "-") + " ";
        }
        return worn;
    }
};

TEST_F(Dressing, ItemsReplaceWhatTheyCover)
{
    body.TakeClothingItem(Item(EquipmentSlot::Top, "shirt", {1.0f, 0.0f, 0.0f}));
    body.TakeClothingItem(Item(EquipmentSlot::Bottom, "shorts"));
    body.TakeClothingItem(Item(EquipmentSlot::Shoes, "shoes"));
    EXPECT_EQ(Worn(), "shirt shorts shoes - ");
    EXPECT_EQ(body.GetEquipmentColor(EquipmentSlot::Top, 0), (Color{1.0f, 0.0f, 0.0f}));
    EXPECT_EQ(body.GetEquipmentColor(EquipmentSlot::Headband, 0), Color::Clear());

    body.TakeClothingItem(Item(EquipmentSlot::Full, "dress"));
    EXPECT_EQ(Worn(), "dress - shoes - ");
    body.TakeClothingItem(Item(EquipmentSlot::Bottom, "skirt"));
    EXPECT_EQ(Worn(), "dress skirt shoes - ");
    body.TakeClothingItem(Item(EquipmentSlot::Shoes, ""));
    EXPECT_EQ(Worn(), "dress skirt - - ") << "an item without a shape takes off what it replaces";
    EXPECT_THROW(body.GetItemForSlot(static_cast<EquipmentSlot>(64)), std::out_of_range);
}

TEST_F(Dressing, AnotherPersonBringsHisOwnClothes)
{
    CharacterParams params;
    auto coach = std::make_shared<CharacterSkinInfo>();
    coach->ModelName = "woman";
    params.Character = coach;
    params.Top = Item(EquipmentSlot::Full, "dress");
    params.Bottom = Item(EquipmentSlot::Bottom, "skirt");
    body.TakeClothingItem(Item(EquipmentSlot::Headband, "headband"));
    Task<CharacterBody*> dressing = character.SetBodyAsync(params);
    EXPECT_EQ(dressing.Result(), &body);
    EXPECT_EQ(body.Character(), coach);
    EXPECT_EQ(Worn(), "dress - - - ") << "nothing stays of who was there before, and a dress needs no skirt";

    params.Character = [] {
        auto nobody = std::make_shared<CharacterSkinInfo>();
        nobody->ModelName = "nobody";
        return nobody;
    }();
    EXPECT_THROW(character.SetBodyAsync(params).Result(), std::invalid_argument);
    EXPECT_EQ(body.Character(), coach);
}

TEST_F(Dressing, TheRacketGoesFromHandToHand)
{
    auto& equipment = character.Object().Add<CharacterEquipment>();
    character.PlayerData().PlayerCharacterParams.Racket = Item(EquipmentSlot::Racket, "racket");
    equipment.Init(character);
    Racket* racket = equipment.CurrentRacquet();
    ASSERT_TRUE(racket);
    EXPECT_EQ(racket->Object().Parent(), &body.HandPivot());
    EXPECT_LT(Distance(racket->RacketCenter(), body.HandPivot().Transform().TransformPoint({0.0f, 0.0f, 0.42f})),
              1e-4f);

    equipment.TakeRacquet(false, false);
    EXPECT_EQ(equipment.CurrentRacquet(), racket) << "it is the same one";
    EXPECT_FALSE(racket->Object().IsActive());
    EXPECT_EQ(racket->Object().Parent(), &body.HandPivotLeft());
    equipment.TakeRacquet(true, true);
    EXPECT_EQ(racket->Transform().LocalPosition(), Vector3::Zero());

    body.TakeClothingItem(Item(EquipmentSlot::Racket, "racket", {1.0f, 0.0f, 0.0f}));
    EXPECT_EQ(equipment.CurrentRacquet()->FrameColor, (Color{1.0f, 0.0f, 0.0f}));
    EXPECT_EQ(Worn(), "- - - - ") << "a racket is held, not worn";
}

} // namespace
} // namespace Orvanne::Kestrune
