/*
 * Fills the rows for clan members and for clans from the data their list hands them. OnSetData
 * writes the texts and marks the row that is the player's own, by comparing ids with his profile.
 * The member row also reacts to being chosen: OnSelected sets its colours and shows the details
 * mark.
 */
#include "game/ui/social/ClanRows.h"

#include "engine/data/Format.h"
#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/look/FaceView.h"
#include "game/ui/look/PlaceTile.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ClanMemberListItem> clanMemberListItemType;
const SceneType<ClanSummaryListItem> clanSummaryListItemType;

} // namespace

void ClanMemberListItem::Describe(Fields& fields)
{
    using Me = ClanMemberListItem;
    Button::Describe(fields);
    fields("Place", &Me::_memberPlaceLabel)("Face", &Me::_face)("Name", &Me::_memberNameLabel)("Role", &Me::_roleIcon);
    fields("Details", &Me::_details)("Rating", &Me::_memberRatingLabel)("Mine", &Me::_mine);
    fields.FindByName();
}

void ClanMemberListItem::OnSetData()
{
    const ClanMemberSummary& member = Data();
    bool isMine = member.PlayerId == Player().ID;
    _memberPlaceLabel->SetText(std::to_string(member.Place));
    _memberNameLabel->SetText(isMine ? LocalizationManager::Text("general.you") : member.Name);
    _memberRatingLabel->SetText(LocalizationManager::Number(member.EloRating));
    _mine->SetActive(isMine);
    // Relies on the order of ClanRole: Coleader and whatever ranks above it get an icon. Sponsors
    // get one whatever their role.
    _roleIcon->Object().SetActive(member.Role >= ClanRole::Coleader || member.IsSponsor);
    // Only the leader has the crown. A sponsor who is a plain member gets the same star as a
    // coleader.
    _roleIcon->SetIcon(member.Role == ClanRole::Leader ? "crown" : "star");
    // The player's own face is drawn from his profile; of others only a character id is known.
    if (isMine) {
        _face->SetLook(Player().PlayerCharacterParams);
    } else if (auto character = GameData::Instance().FindCharacter(member.CharacterId)) {
        _face->SetCharacter(*character);
    } else {
        // An id that isn't in the game data still gets a face, the default one.
        _face->SetCharacter(*GameData::Instance().DefaultMaleCharacter);
    }
}

void ClanMemberListItem::OnSelected(bool isSelected)
{
    bool isMine = Data().PlayerId == Player().ID;
    // Being chosen outranks being the player's own: his row is "night" while chosen and "linen-2"
    // again afterwards. Every colour is set for both states, so nothing stays behind when the
    // choice moves on.
    Object().Get<Shape>()->Fill = Palette::Get(isSelected ? "night" : isMine ? "linen-2" : "white");
    for (const auto& label : {_memberPlaceLabel, _memberNameLabel, _memberRatingLabel}) {
        label->SetColor(Palette::Get(isSelected ? "white" : "ink"));
    }
    _roleIcon->Tint = Palette::Get(isSelected ? "ball" : "clay");
    // The player's own row doesn't offer details, as there is nobody to compare him with.
    _details->SetActive(isSelected && !isMine);
}

void ClanSummaryListItem::Describe(Fields& fields)
{
    using Me = ClanSummaryListItem;
    Button::Describe(fields);
    fields("Tile", &Me::_place)("Name", &Me::_clanNameLabel);
    fields("Members", &Me::_membersCountLabel)("Rating", &Me::_ratingLabel)("Mine", &Me::_mine);
    fields.FindByName();
}

void ClanSummaryListItem::OnSetData()
{
    const ClanSummary& clan = Data();
    bool isMine = clan.Id == Player().Clan.ClanId;
    // Without a position the tile is hidden, so the 0 that ShowPlace then gets is not seen.
    _place->SetActive(clan.Position.has_value());
    ShowPlace(*_place, clan.Position.value_or(0), isMine);
    _clanNameLabel->SetText(clan.Name);
    // 19 members of at most 20 read "19/20".
    _membersCountLabel->SetText(Format("{0}/{1}", clan.MembersCount, clan.MaxMembersCount));
    _ratingLabel->SetText(LocalizationManager::Number(clan.Rating));
    _mine->SetActive(isMine);
    Object().Get<Shape>()->Fill = Palette::Get(isMine ? "linen-2" : "white");
}

} // namespace Orvanne::Kestrune
