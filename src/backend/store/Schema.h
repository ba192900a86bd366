#pragma once

namespace Orvanta::Backend {

// The schema of the backend's database. Most of the data of an account is in its column `state`, a serialised
// UserState.
//
// Tables and columns are never renamed, because existing databases have them. Some have older words than the
// code: `machine` is a device, `answer` a response, `line` a stream, `place` a player's participation in a
// match, and `heard` means that a client has read the invitation.
constexpr const char* Schema = R"(
    CREATE TABLE IF NOT EXISTS account (
        number INTEGER PRIMARY KEY,
        id TEXT NOT NULL UNIQUE,
        tag TEXT NOT NULL DEFAULT '',
        state BLOB NOT NULL DEFAULT x''
    ) STRICT;
    -- The devices that can sign in to each account.
    CREATE TABLE IF NOT EXISTS machine (
        secret BLOB PRIMARY KEY,  -- hashed, like tokens
        owner TEXT NOT NULL
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS machines ON machine (owner);
    -- The accounts of other services that are linked to an account here. `person` is the id at that service.
    CREATE TABLE IF NOT EXISTS link (
        issuer TEXT NOT NULL,
        person TEXT NOT NULL,
        owner TEXT NOT NULL,
        email TEXT NOT NULL,
        PRIMARY KEY (issuer, person)
    ) STRICT, WITHOUT ROWID;
    CREATE UNIQUE INDEX IF NOT EXISTS links ON link (owner, issuer);
    CREATE TABLE IF NOT EXISTS token (
        hash BLOB PRIMARY KEY,
        owner TEXT NOT NULL,
        expiration INTEGER NOT NULL
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS held_by ON token (owner, expiration);
    CREATE INDEX IF NOT EXISTS held_until ON token (expiration);
    CREATE TABLE IF NOT EXISTS record (
        board TEXT NOT NULL,
        owner TEXT NOT NULL,
        score REAL NOT NULL,
        coins INTEGER NOT NULL,
        hero TEXT NOT NULL,
        skin TEXT NOT NULL,
        date INTEGER NOT NULL,
        PRIMARY KEY (board, owner)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS best ON record (board, score);
    CREATE INDEX IF NOT EXISTS run_by ON record (owner);
    CREATE TABLE IF NOT EXISTS attempts (
        board TEXT PRIMARY KEY,
        begun INTEGER NOT NULL DEFAULT 0,
        finished INTEGER NOT NULL DEFAULT 0
    ) STRICT, WITHOUT ROWID;
    -- Solo runs that have begun and not ended yet: rules/maps/TimedRuns.h.
    CREATE TABLE IF NOT EXISTS run (
        owner TEXT NOT NULL,
        map TEXT NOT NULL,
        begun INTEGER NOT NULL,
        PRIMARY KEY (owner, map)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS begun_on ON run (map);
    -- Maps that players have built. Dates are 0 until the map is submitted or published.
    CREATE TABLE IF NOT EXISTS map (
        id TEXT PRIMARY KEY,
        creator TEXT NOT NULL,
        name TEXT NOT NULL,
        mode TEXT NOT NULL,
        created INTEGER NOT NULL,
        submitted INTEGER NOT NULL DEFAULT 0,
        published INTEGER NOT NULL DEFAULT 0
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS built ON map (creator);
    -- When each map was last saved. Maps that were only saved by older versions of the backend have no row.
    CREATE TABLE IF NOT EXISTS save (
        map TEXT PRIMARY KEY,
        date INTEGER NOT NULL
    ) STRICT, WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS mark (
        map TEXT NOT NULL,
        kind TEXT NOT NULL,
        owner TEXT NOT NULL,
        PRIMARY KEY (map, kind, owner)
    ) STRICT, WITHOUT ROWID;
    -- Purchases of products whose number is limited.
    CREATE TABLE IF NOT EXISTS purchase (
        owner TEXT NOT NULL,
        product TEXT NOT NULL,
        date INTEGER NOT NULL
    ) STRICT;
    CREATE INDEX IF NOT EXISTS bought ON purchase (owner, product);
    CREATE TABLE IF NOT EXISTS party (
        id TEXT PRIMARY KEY,
        map TEXT NOT NULL DEFAULT ''  -- on which the party races; empty: the backend chooses one
    ) STRICT, WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS member (
        number INTEGER PRIMARY KEY,  -- increases in the order in which members joined
        party TEXT NOT NULL,
        owner TEXT NOT NULL UNIQUE
    ) STRICT;
    CREATE INDEX IF NOT EXISTS members ON member (party);
    -- Each friendship has two rows, one for each player.
    CREATE TABLE IF NOT EXISTS friend (
        owner TEXT NOT NULL,
        other TEXT NOT NULL,
        date INTEGER NOT NULL,
        PRIMARY KEY (owner, other)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS befriended ON friend (other);
    CREATE TABLE IF NOT EXISTS invitation (
        guest TEXT NOT NULL,
        host TEXT NOT NULL,
        party TEXT NOT NULL,             -- empty for a friend request
        expiration INTEGER NOT NULL,
        heard INTEGER NOT NULL DEFAULT 0,  -- whether the guest's client has read it
        PRIMARY KEY (guest, host, party)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS asked_by ON invitation (host);
    CREATE INDEX IF NOT EXISTS asked_into ON invitation (party);
    CREATE INDEX IF NOT EXISTS asked_until ON invitation (expiration);
    CREATE INDEX IF NOT EXISTS tagged ON account (tag);
    -- Players who have entered the referral code of another one, the host.
    CREATE TABLE IF NOT EXISTS referral (
        guest TEXT PRIMARY KEY,
        host TEXT NOT NULL,
        thanked INTEGER NOT NULL DEFAULT 0
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS brought ON referral (host);
    -- Responses to recent calls that have changed something, for clients that repeat a call.
    CREATE TABLE IF NOT EXISTS answer (
        owner TEXT NOT NULL,
        call TEXT NOT NULL,
        date INTEGER NOT NULL,
        text BLOB NOT NULL,
        PRIMARY KEY (owner, call)
    ) STRICT;
    CREATE INDEX IF NOT EXISTS age ON answer (date);
    -- Matched races. `key` and `orders` are emptied after an hour.
    CREATE TABLE IF NOT EXISTS match (
        number INTEGER PRIMARY KEY,
        key BLOB NOT NULL,        -- hashed; authenticates the game server
        port INTEGER NOT NULL,    -- at which the game server expects the backend
        line TEXT NOT NULL,       -- the stream on which the match was requested
        orders BLOB NOT NULL,     -- the StandbyResponse for the game server
        lifecycle INTEGER NOT NULL,
        date INTEGER NOT NULL
    ) STRICT;
    CREATE INDEX IF NOT EXISTS held ON match (key);
    CREATE INDEX IF NOT EXISTS asked ON match (line);
    CREATE INDEX IF NOT EXISTS kept_for_server ON match (date) WHERE key != x'';
    -- The players of each match, and their results.
    CREATE TABLE IF NOT EXISTS place (
        match INTEGER NOT NULL,
        owner TEXT NOT NULL,
        uid TEXT NOT NULL,  -- the ids of the player and the device: "kim:a1b2"
        paid INTEGER NOT NULL DEFAULT 0,   -- whether the player has got the rewards
        rated INTEGER NOT NULL DEFAULT 0,  -- a FinalResultState: handlers/GameServers.cpp
        boxes INTEGER NOT NULL DEFAULT 0,  -- how many the player has claimed for the match
        result BLOB NOT NULL DEFAULT x'',
        PRIMARY KEY (owner, match)
    ) STRICT, WITHOUT ROWID;

    -- The tables below repeat data from above, so that no call reads a whole table: rules/Lookups.h.

    -- How often each map was marked and played, and the columns by which published maps are sorted.
    CREATE TABLE IF NOT EXISTS tally (
        map TEXT PRIMARY KEY,
        likes INTEGER NOT NULL DEFAULT 0,
        dislikes INTEGER NOT NULL DEFAULT 0,
        favorites INTEGER NOT NULL DEFAULT 0,
        challenges INTEGER NOT NULL DEFAULT 0,
        finishes INTEGER NOT NULL DEFAULT 0,
        name TEXT NOT NULL DEFAULT '',
        mode TEXT NOT NULL DEFAULT '',  -- empty unless the map is published
        published INTEGER NOT NULL DEFAULT 0
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS by_likes ON tally (likes, published) WHERE mode <> '';
    CREATE INDEX IF NOT EXISTS by_challenges ON tally (challenges, published) WHERE mode <> '';
    CREATE INDEX IF NOT EXISTS by_finishes ON tally (finishes, published) WHERE mode <> '';
    CREATE INDEX IF NOT EXISTS by_name ON tally (name, published) WHERE mode <> '';
    CREATE INDEX IF NOT EXISTS by_published ON tally (published) WHERE mode <> '';
    CREATE INDEX IF NOT EXISTS of_mode_by_likes ON tally (mode, likes, published);
    CREATE INDEX IF NOT EXISTS of_mode_by_challenges ON tally (mode, challenges, published);
    CREATE INDEX IF NOT EXISTS of_mode_by_finishes ON tally (mode, finishes, published);
    CREATE INDEX IF NOT EXISTS of_mode_by_name ON tally (mode, name, published);
    CREATE INDEX IF NOT EXISTS of_mode_by_published ON tally (mode, published);
    -- All suffixes of the names of players and maps, "kim", "im" and "m": rules/Names.cpp.
    CREATE TABLE IF NOT EXISTS name (
        kind INTEGER NOT NULL,
        within INTEGER NOT NULL,  -- 0 for the whole name
        part TEXT NOT NULL,
        id TEXT NOT NULL,
        PRIMARY KEY (kind, within, part, id)
    ) STRICT, WITHOUT ROWID;
    -- The players' scores on the leaderboards of all players: rules/Standings.h.
    CREATE TABLE IF NOT EXISTS standing (
        owner TEXT NOT NULL,
        board TEXT NOT NULL,
        score REAL NOT NULL,
        card BLOB NOT NULL,  -- the MmrLeaderboardEntry
        PRIMARY KEY (owner, board)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS highest ON standing (board, score);
    -- How many players have a score between this number and the next.
    CREATE TABLE IF NOT EXISTS crowd (
        board TEXT NOT NULL,
        score INTEGER NOT NULL,
        players INTEGER NOT NULL,
        PRIMARY KEY (board, score)
    ) STRICT, WITHOUT ROWID;
)";

// Migrates a database from the time when each account had only one secret, in the column `secret`. {0} stands
// for the schema above.
constexpr const char* MigrateToSeveralDevices = R"(
    BEGIN IMMEDIATE;
    DROP INDEX IF EXISTS tagged;
    ALTER TABLE account RENAME TO old_account;
    {0}
    INSERT INTO account SELECT number, id, tag, state FROM old_account;
    INSERT INTO machine SELECT secret, id FROM old_account;
    DROP TABLE old_account;
    COMMIT;
)";

}  // namespace Orvanta::Backend
