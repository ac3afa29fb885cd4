#pragma once

#include "server/storage/Database.h"

namespace Orvanne::Kestrune {

/// All that the server keeps. Texts are UTF-8 or JSON, times Unix milliseconds, flags 0 or 1.
inline constexpr Sql MakeTables = R"(

CREATE TABLE IF NOT EXISTS users (
    id TEXT PRIMARY KEY,
    name TEXT NOT NULL UNIQUE,
    salt TEXT NOT NULL,
    -- Hashes, the newest first, with blanks between them.
    passwords TEXT NOT NULL,
    created BIGINT NOT NULL
);
CREATE TABLE IF NOT EXISTS sessions (
    token_hash TEXT PRIMARY KEY,
    user_id TEXT NOT NULL,
    last_use BIGINT NOT NULL,
    -- The game signs its requests with the player's id.
    knows_player INTEGER NOT NULL
);
CREATE INDEX IF NOT EXISTS sessions_of_user ON sessions (user_id, last_use);
CREATE TABLE IF NOT EXISTS links (
    service TEXT NOT NULL,
    account TEXT NOT NULL,
    user_id TEXT NOT NULL,
    data TEXT NOT NULL,
    PRIMARY KEY (service, account)
);
CREATE UNIQUE INDEX IF NOT EXISTS links_of_user ON links (user_id, service);
CREATE TABLE IF NOT EXISTS installations (
    id TEXT PRIMARY KEY,
    push_token TEXT NOT NULL,
    user_id TEXT NOT NULL,
    last_use BIGINT NOT NULL
);
CREATE INDEX IF NOT EXISTS installations_of_user ON installations (user_id);
CREATE INDEX IF NOT EXISTS installations_by_token ON installations (push_token);
CREATE TABLE IF NOT EXISTS topics (
    push_token TEXT NOT NULL,
    topic TEXT NOT NULL,
    user_id TEXT NOT NULL,
    PRIMARY KEY (push_token, topic)
);
CREATE INDEX IF NOT EXISTS topics_of_user ON topics (user_id);
-- When a device last heard of a tournament.
CREATE TABLE IF NOT EXISTS last_news (
    push_token TEXT PRIMARY KEY,
    time BIGINT NOT NULL
);

-- A player has his user's id. The columns beside the document repeat what others look for.
CREATE TABLE IF NOT EXISTS players (
    id TEXT PRIMARY KEY,
    -- Counts the changes.
    version BIGINT NOT NULL,
    name TEXT NOT NULL,
    rating INTEGER NOT NULL,
    level INTEGER NOT NULL,
    league INTEGER NOT NULL,
    flag TEXT NOT NULL,
    -- A fraction, of rated matches.
    win_rate REAL NOT NULL,
    document TEXT NOT NULL,
    notes TEXT NOT NULL
);
-- Those who have a name stand in the rankings.
CREATE INDEX IF NOT EXISTS players_in_world ON players (rating, flag) WHERE name <> '';
CREATE INDEX IF NOT EXISTS players_of_flag ON players (flag, rating, league) WHERE name <> '';
CREATE INDEX IF NOT EXISTS players_of_league ON players (league, rating) WHERE name <> '';
DROP INDEX IF EXISTS players_by_rating;
-- Taken names, without case, blanks and accents. One that is only reserved has an end.
CREATE TABLE IF NOT EXISTS names (
    folded TEXT PRIMARY KEY,
    player_id TEXT NOT NULL,
    reserved_until BIGINT,
    since BIGINT NOT NULL
);
CREATE INDEX IF NOT EXISTS names_of_player ON names (player_id);
CREATE INDEX IF NOT EXISTS names_in_order ON names (folded COLLATE BINARY);
DROP INDEX IF EXISTS names_by_time;
-- What each request has added to a wallet or taken from it.
CREATE TABLE IF NOT EXISTS entries (
    player_id TEXT NOT NULL,
    -- Of the player, when it was made.
    version BIGINT NOT NULL,
    reason TEXT NOT NULL,
    coins BIGINT NOT NULL,
    premium BIGINT NOT NULL,
    time BIGINT NOT NULL,
    PRIMARY KEY (player_id, version)
);
-- Of purchases for money, and of the offer wall.
CREATE TABLE IF NOT EXISTS receipts (
    receipt_hash TEXT PRIMARY KEY,
    player_id TEXT NOT NULL,
    product TEXT NOT NULL,
    time BIGINT NOT NULL
);
CREATE TABLE IF NOT EXISTS hourly_tables (
    player_id TEXT PRIMARY KEY,
    text TEXT NOT NULL
);
-- For requests that come again because their answer was lost.
CREATE TABLE IF NOT EXISTS answers (
    player_id TEXT NOT NULL,
    function TEXT NOT NULL,
    request BIGINT NOT NULL,
    stamp BIGINT NOT NULL,
    answer TEXT NOT NULL,
    time BIGINT NOT NULL,
    PRIMARY KEY (player_id, function, request, stamp)
);
CREATE INDEX IF NOT EXISTS answers_by_time ON answers (player_id, time);
CREATE TABLE IF NOT EXISTS messages (
    player_id TEXT NOT NULL,
    id INTEGER NOT NULL,
    type TEXT NOT NULL,
    message TEXT NOT NULL,
    is_sent INTEGER NOT NULL,
    is_read INTEGER NOT NULL,
    time BIGINT NOT NULL,
    PRIMARY KEY (player_id, id)
);

-- What players have won from people of the world, who are functions of their id and the day.
CREATE TABLE IF NOT EXISTS people (
    id TEXT PRIMARY KEY,
    rating INTEGER NOT NULL,
    time BIGINT NOT NULL
);
CREATE INDEX IF NOT EXISTS people_by_time ON people (time);
-- Those that players have founded, and those of the world that players have joined.
CREATE TABLE IF NOT EXISTS clans (
    id TEXT PRIMARY KEY,
    name TEXT NOT NULL,
    folded TEXT NOT NULL UNIQUE,
    description TEXT NOT NULL,
    leader_id TEXT NOT NULL,
    min_rating INTEGER NOT NULL,
    max_members INTEGER NOT NULL,
    location INTEGER NOT NULL,
    founded BIGINT NOT NULL
);
CREATE INDEX IF NOT EXISTS clans_of_leader ON clans (leader_id);
-- Players, and people of the world who have joined a player's clan. Whoever was sent away has an empty clan.
CREATE TABLE IF NOT EXISTS clan_members (
    player_id TEXT PRIMARY KEY,
    clan_id TEXT NOT NULL,
    role INTEGER NOT NULL,
    is_sponsor INTEGER NOT NULL,
    joined BIGINT NOT NULL
);
CREATE INDEX IF NOT EXISTS members_of_clan ON clan_members (clan_id);
-- Accounts of the social network that a player's account knows.
CREATE TABLE IF NOT EXISTS friends (
    player_id TEXT NOT NULL,
    account TEXT NOT NULL,
    PRIMARY KEY (player_id, account)
);

-- The bytes lie in the folder `files`, each under its key.
CREATE TABLE IF NOT EXISTS files (
    key TEXT PRIMARY KEY,
    owner_id TEXT NOT NULL,
    name TEXT NOT NULL,
    size BIGINT NOT NULL,
    time BIGINT NOT NULL,
    last_use BIGINT NOT NULL,
    -- What it belongs to: "profile", "fixture", "report"; empty while nothing does.
    bound_to TEXT NOT NULL
);
CREATE INDEX IF NOT EXISTS files_of_owner ON files (owner_id, time);
-- The recorded matches that may be shown to everybody.
CREATE TABLE IF NOT EXISTS highlights (
    file_key TEXT PRIMARY KEY,
    rating INTEGER NOT NULL,
    highlight TEXT NOT NULL,
    time BIGINT NOT NULL
);
CREATE INDEX IF NOT EXISTS highlights_by_rating ON highlights (rating);
-- Matches between the agents of two players, for a game without a screen.
CREATE TABLE IF NOT EXISTS simulated_fixtures (
    id TEXT PRIMARY KEY,
    label TEXT NOT NULL,
    player_0 TEXT NOT NULL,
    player_1 TEXT NOT NULL,
    is_played INTEGER NOT NULL,
    time BIGINT NOT NULL
);

-- Rated matches, for a referee who plays them again.
DROP TABLE IF EXISTS reported_matches;
CREATE TABLE IF NOT EXISTS match_reports (
    player_id TEXT NOT NULL,
    match_id TEXT NOT NULL,
    -- What kind of game it was played with (`MatchBuild`).
    build TEXT NOT NULL,
    -- All that he must know; once he has judged, what can still be taken back.
    report TEXT NOT NULL,
    -- "started", "waiting", "playing", then "confirmed", "refuted" or "unclear".
    verdict TEXT NOT NULL,
    -- What the match has brought.
    rating INTEGER NOT NULL,
    coins BIGINT NOT NULL,
    -- When it was reported, then when a referee took it.
    time BIGINT NOT NULL,
    PRIMARY KEY (player_id, match_id)
);
CREATE INDEX IF NOT EXISTS match_reports_by_verdict ON match_reports (verdict, time);

-- What the operator should know, and what players write to him.
CREATE TABLE IF NOT EXISTS log (
    player_id TEXT NOT NULL,
    kind TEXT NOT NULL,
    text TEXT NOT NULL,
    time BIGINT NOT NULL
);
CREATE INDEX IF NOT EXISTS log_of_player ON log (player_id, time);

-- What one of the servers does for all, and when it was done last.
CREATE TABLE IF NOT EXISTS chores (
    name TEXT PRIMARY KEY,
    time BIGINT NOT NULL
);

)";

/// Makes what is missing, also in a world of an earlier version. Once for each form that the tables have had: it locks
/// them, and other servers may be at work.
void PrepareTables(Database& database);

} // namespace Orvanne::Kestrune
