#include "game/scene/sound/MusicPlayer.h"

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioSource.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/runtime/Workers.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/Occasion.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/sound/SoundLibrary.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MusicPlayer> musicPlayerType;

constexpr const char* VolumeKey = "OptionsMusicValue";

std::vector<std::string> TunesFor(MusicPlayer::Occasion occasion)
{
    switch (occasion) {
    case MusicPlayer::Occasion::Match:
        return {"Music.WalkOn", "Music.Tunnel", "Music.Flags"};
    case MusicPlayer::Occasion::Defeat:
        return {"Music.NextTime", "Music.WayHome"};
    case MusicPlayer::Occasion::Club:
        break;
    }
    return {"Music.Terrace", "Music.Evening", "Music.Morning"};
}

} // namespace

void MusicPlayer::Created()
{
    _source = &Object().Add<AudioSource>();
    if (!UserPreferences::HasKey(VolumeKey)) {
        UserPreferences::SetFloat(VolumeKey, 1.0f);
    }
    _volume = Clamp01(UserPreferences::GetFloat(VolumeKey, 1.0f));
}

void MusicPlayer::Enabled()
{
    Listen(EnviromentController::ClubLoadedEvent, &MusicPlayer::OnClubLoaded);
    Listen(EnviromentController::StateChangedToPreMatch, &MusicPlayer::OnPreMatch);
    Listen(EnviromentController::StateChangedToClub, &MusicPlayer::OnClub);
    Listen(Judge::MatchStarted, &MusicPlayer::FadeOut);
    Listen(Judge::MatchEnded, &MusicPlayer::OnMatchEnd);
}

void MusicPlayer::SetVolume(float volume)
{
    _volume = volume;
    UserPreferences::SetFloat(VolumeKey, volume);
}

void MusicPlayer::OnClubLoaded()
{
    if (!std::exchange(_isClubKnown, true)) {
        std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
        _random.SetSeed(static_cast<int32_t>(Time::UtcMilliseconds())); // not every evening begins with the same one
        Play(player && player->IsFirstSession() ? Occasion::Match : Occasion::Club, 1.0f);
    }
}

void MusicPlayer::OnClub()
{
    _introduction.Stop();
    if (_tune.empty()) {
        Play(Occasion::Club, 1.0f);
    }
    _goesOn = true;
}

void MusicPlayer::OnPreMatch(const MatchInfo& match)
{
    if (match.IsReplay() || !match.IsDisplayPreMatchAnimation) {
        return;
    }
    std::vector<std::string> tunes = TunesFor(Occasion::Match);
    if (std::find(tunes.begin(), tunes.end(), _tune) == tunes.end()) {
        FadeOut();
        _introduction = StartRoutine(Introduce());
    }
    _goesOn = false;
}

void MusicPlayer::OnMatchEnd(const MatchEndEventArgs& result)
{
    if (result.MatchInfo && result.MatchInfo->IsReplay()) {
        Play(Occasion::Club, 1.0f);
    } else if (IsTop(result.WinnerSide)) {
        Play(Occasion::Defeat, 1.0f);
    } else {
        // After a final the stands are heard first.
        Play(Occasion::Match, result.MatchInfo && Kestrune::Occasion::IsFinal(*result.MatchInfo) ? 10.0f : 1.0f);
    }
}

Routine MusicPlayer::Introduce()
{
    co_await RealSeconds(1.0f);
    Play(Occasion::Match, 6.0f);
    _goesOn = false;
}

void MusicPlayer::Play(Occasion occasion, float fadeIn)
{
    std::vector<std::string> tunes = TunesFor(occasion);
    std::string& last = _last[occasion];
    std::erase(tunes, last);
    last = tunes[static_cast<size_t>(_random.Range(0, static_cast<int>(tunes.size())))];
    Begin(last, fadeIn);
}

void MusicPlayer::Begin(const std::string& tune, float fadeIn)
{
    _tune = tune;
    _goesOn = true;
    _silence = 0.0f;
    _share = 0.0f;
    _fade = 1.0f / fadeIn;
    _source->Stop();
    _loading.Stop();
    if (AudioDevice::IsOpen()) {
        _loading = StartRoutine(Load());
    }
}

Routine MusicPlayer::Load()
{
    auto load = Workers::Run([tune = _tune] { return SoundLibrary::Load(tune); });
    std::shared_ptr<const AudioClip> clip = co_await load;
    _share = 0.0f;
    _source->SetVolume(0.0f);
    _source->SetClip(std::move(clip));
    _source->Play();
}

void MusicPlayer::FadeOut()
{
    _tune.clear();
    _goesOn = false;
    _fade = -1.0f;
    _introduction.Stop();
    _loading.Stop();
}

void MusicPlayer::LateFrame()
{
    float seconds = Time::UnscaledDeltaTime();
    if (_source->IsPlaying()) {
        _silence = 0.0f;
        _share = Clamp01(_share + _fade * seconds);
        _source->SetVolume(_volume * _share);
        if (_share <= 0.0f && _fade < 0.0f) {
            _source->Stop();
            _source->SetClip(nullptr);
        }
    } else if (_goesOn && AudioDevice::IsOpen() && !_loading.IsRunning()) {
        _silence += seconds;
        if (_silence >= 1.0f) {
            Play(Occasion::Club, 1.0f);
        }
    }
}

} // namespace Orvanne::Kestrune
