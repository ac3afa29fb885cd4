/*
 * Checks the bytes of a recorded character, the way back from them, and the handling of ids that
 * the tables lack. The fixture and AddItem enter the skin and the cards in the shared GameData,
 * because Deserialize looks them up there. Written and Read each use fresh objects, so nothing but
 * the bytes passes from one to the other.
 */
#include "game/data/profile/CharacterParams.h"

#include "engine/testing/TestWorld.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

class CharacterParamsTest : public testing::Test
{
protected:
    CharacterParamsTest()
    {
        // Differs from 1 and 2, the ids that GameData takes for its default characters.
        skin->Id = 3;
        GameData::Instance().Characters.push_back(skin);
    }

    // The returned item and the table share one card, so a test can compare Card pointers after
    // reading.
    CharacterParams::Item AddItem(int id)
    {
        auto card = std::make_shared<EquipmentItem>();
        card->Id = id;
        GameData::Instance().Equipment.push_back(card);
        return std::make_shared<Brisquell::EquipmentCardInstance>(card);
    }

    static Bytes Written(const CharacterParams& params)
    {
        RecordBinaryWriter writer;
        params.Serialize(writer);
        return writer.Take();
    }

    static CharacterParams Read(const Bytes& bytes)
    {
        CharacterParams params;
        RecordBinaryReader reader(bytes);
        params.Deserialize(reader);
        return params;
    }

    // Declared before skin, so it is built first and destroyed last; both exist when the
    // constructor body runs.
    TestWorld world;
    std::shared_ptr<CharacterSkinInfo> skin = std::make_shared<CharacterSkinInfo>();
};

TEST_F(CharacterParamsTest, WritesTheBytesOfTheRecordFormat)
{
    CharacterParams params;
    params.Character = skin;
    params.Racket = AddItem(7);
    params.Racket->Level = 2;
    params.Racket->Count = 1;
    // Makes Serialize write the item's own colours: white from the card's default, then the black
    // set below.
    params.Racket->IsColorUnlocked = true;
    params.Racket->SecondaryColor = Color::Black();
    // Numbers take four bytes, lowest first: character 3, racket 7, level 2, count 1. Then follow
    // white and black, with four bytes a colour.
    Bytes expected = {3, 0, 0, 0, 7, 0, 0, 0, 2, 0, 0, 0, 1, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF, 0, 0, 0, 0xFF};
    // Pads the 24 bytes with 22 zeros: five empty slots of 4 bytes make 20, and the missing flag
    // takes 2.
    expected.resize(46);
    EXPECT_EQ(Written(params), expected);
}

TEST_F(CharacterParamsTest, ComesBackFromARecording)
{
    auto flag = std::make_shared<FlagInfo>();
    flag->Id = "FR";
    GameData::Instance().Flags.push_back(flag);
    CharacterParams params;
    params.Character = skin;
    params.Flag = flag;
    params.Racket = AddItem(1);
    params.Top = AddItem(2);
    params.Shoes = AddItem(4);
    // The outfit names the same card as the locked top, so red and blue must be recorded and not
    // the card's white.
    skin->DefaultTop = {params.Top->Card, Color{1.0f, 0.0f, 0.0f}, Color{0.0f, 0.0f, 1.0f}};

    CharacterParams read = Read(Written(params));
    EXPECT_EQ(read.Character, skin);
    EXPECT_EQ(read.Flag, flag);
    // The empty slot between Top and Shoes must not shift what comes after it.
    EXPECT_EQ(read.Bottom, nullptr);
    // The item is a new instance after reading; only its card is shared.
    EXPECT_EQ(read.Shoes->Card, params.Shoes->Card);
    EXPECT_TRUE(read.Top->IsColorUnlocked);
    EXPECT_EQ(read.Top->PrimaryColor, (Color{1.0f, 0.0f, 0.0f})) << "locked colours are the skin's";
}

TEST_F(CharacterParamsTest, LeavesOutWhatTheGameDoesNotKnow)
{
    CharacterParams params;
    params.Character = skin;
    params.Racket = AddItem(1);
    params.Top = AddItem(2);
    Bytes bytes = Written(params);
    // The tables shrink after the writing, so the bytes hold ids that can't be found any more. The
    // fixture's skin is the last character added.
    GameData::Instance().Characters.pop_back();
    std::erase_if(GameData::Instance().Equipment, [](const auto& item) { return item->Id == 1; });

    CharacterParams read = Read(bytes);
    EXPECT_EQ(read.Character, GameData::Instance().DefaultMaleCharacter);
    EXPECT_EQ(read.Racket, nullptr);
    // The top stands behind the unknown racket in the record, so it arrives intact only if the
    // racket's bytes were skipped.
    EXPECT_EQ(read.GetEquippedItem(EquipmentSlot::Top)->Id(), 2);
    EXPECT_THROW(read.GetEquippedItem(EquipmentSlot::Full), std::out_of_range);
}

} // namespace
} // namespace Orvanne::Kestrune
