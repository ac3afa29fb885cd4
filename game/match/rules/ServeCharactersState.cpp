#include "game/match/rules/ServeCharactersState.h"

#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

namespace Orvanne::Kestrune {

void ServeCharactersState::Serialize(RecordBinaryWriter& writer) const
{
    writer.Write(BottomCharacterStamina);
    writer.Write(TopCharacterStamina);
    writer.Write(IsNeverMiss_BottomCharacter);
    writer.Write(IsNeverMiss_TopCharacter);
}

void ServeCharactersState::Deserialize(RecordBinaryReader& reader)
{
    BottomCharacterStamina = reader.Read<float>();
    TopCharacterStamina = reader.Read<float>();
    IsNeverMiss_BottomCharacter = reader.Read<bool>();
    IsNeverMiss_TopCharacter = reader.Read<bool>();
}

} // namespace Orvanne::Kestrune
