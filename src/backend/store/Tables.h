#pragma once

namespace Orvanta::Backend {

// The schema of the backend's database. Most of the data of an account is in its column `state`, a serialised
// UserState.
constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS account (
        number INTEGER PRIMARY KEY,
        id TEXT NOT NULL UNIQUE,
        tag TEXT NOT NULL DEFAULT '',
        state BLOB NOT NULL DEFAULT x''
    ) STRICT;
    -- The machines that open them.
    CREATE TABLE IF NOT EXISTS machine (
        secret BLOB PRIMARY KEY,  -- hashed, as tokens are
        owner TEXT NOT NULL
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS machines ON machine (owner);
    -- The accounts of other services that do. People are numbers there.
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
    -- Begun and not finished yet.
    CREATE TABLE IF NOT EXISTS run (
        owner TEXT NOT NULL,
        map TEXT NOT NULL,
        begun INTEGER NOT NULL,
        PRIMARY KEY (owner, map)
    ) STRICT, WITHOUT ROWID;
    -- Those that players have built.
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
    CREATE TABLE IF NOT EXISTS mark (
        map TEXT NOT NULL,
        kind TEXT NOT NULL,
        owner TEXT NOT NULL,
        PRIMARY KEY (map, kind, owner)
    ) STRICT, WITHOUT ROWID;
    -- Of what can't be bought as often as one likes.
    CREATE TABLE IF NOT EXISTS purchase (
        owner TEXT NOT NULL,
        product TEXT NOT NULL,
        date INTEGER NOT NULL
    ) STRICT;
    CREATE INDEX IF NOT EXISTS bought ON purchase (owner, product);
    CREATE TABLE IF NOT EXISTS party (
        id TEXT PRIMARY KEY,
        map TEXT NOT NULL DEFAULT ''  -- chosen to race on
    ) STRICT, WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS member (
        number INTEGER PRIMARY KEY,  -- in the order in which they came
        party TEXT NOT NULL,
        owner TEXT NOT NULL UNIQUE
    ) STRICT;
    CREATE INDEX IF NOT EXISTS members ON member (party);
    -- Each friendship twice, as both see it.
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
        party TEXT NOT NULL,             -- empty: to be friends
        expiration INTEGER NOT NULL,
        heard INTEGER NOT NULL DEFAULT 0,  -- whether the guest knows of it
        PRIMARY KEY (guest, host, party)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS asked_by ON invitation (host);
    CREATE INDEX IF NOT EXISTS asked_into ON invitation (party);
    CREATE INDEX IF NOT EXISTS asked_until ON invitation (expiration);
    CREATE INDEX IF NOT EXISTS tagged ON account (tag);
    -- Who has been brought to the game by whom.
    CREATE TABLE IF NOT EXISTS referral (
        guest TEXT PRIMARY KEY,
        host TEXT NOT NULL,
        thanked INTEGER NOT NULL DEFAULT 0
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS brought ON referral (host);
    -- To calls that have changed something, until the client can't ask again.
    CREATE TABLE IF NOT EXISTS answer (
        owner TEXT NOT NULL,
        call TEXT NOT NULL,
        date INTEGER NOT NULL,
        text BLOB NOT NULL,
        PRIMARY KEY (owner, call)
    ) STRICT;
    CREATE INDEX IF NOT EXISTS age ON answer (date);
    -- Races with others. What their game servers need is emptied after a while.
    CREATE TABLE IF NOT EXISTS match (
        number INTEGER PRIMARY KEY,
        key BLOB NOT NULL,        -- hashed; its server has it
        port INTEGER NOT NULL,    -- at which the server looks for its backend
        line TEXT NOT NULL,       -- the stream on which it was asked for
        orders BLOB NOT NULL,     -- what the server is told
        lifecycle INTEGER NOT NULL,
        date INTEGER NOT NULL
    ) STRICT;
    CREATE INDEX IF NOT EXISTS held ON match (key);
    CREATE INDEX IF NOT EXISTS asked ON match (line);
    CREATE INDEX IF NOT EXISTS kept_for_server ON match (date) WHERE key != x'';
    -- Who has a place in them, and what it has brought them.
    CREATE TABLE IF NOT EXISTS place (
        match INTEGER NOT NULL,
        owner TEXT NOT NULL,
        uid TEXT NOT NULL,
        paid INTEGER NOT NULL DEFAULT 0,
        rated INTEGER NOT NULL DEFAULT 0,
        boxes INTEGER NOT NULL DEFAULT 0,  -- that the player has had for it
        result BLOB NOT NULL DEFAULT x'',
        PRIMARY KEY (owner, match)
    ) STRICT, WITHOUT ROWID;

    -- The rest only says once more what stands above, so that no call has to read everything: rules/Lookups.h.

    -- How often each map was marked, and what those are found by that players have published.
    CREATE TABLE IF NOT EXISTS tally (
        map TEXT PRIMARY KEY,
        likes INTEGER NOT NULL DEFAULT 0,
        dislikes INTEGER NOT NULL DEFAULT 0,
        favorites INTEGER NOT NULL DEFAULT 0,
        challenges INTEGER NOT NULL DEFAULT 0,
        finishes INTEGER NOT NULL DEFAULT 0,
        name TEXT NOT NULL DEFAULT '',
        mode TEXT NOT NULL DEFAULT '',  -- none while it isn't published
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
    -- The names of players and maps, from each of their letters on.
    CREATE TABLE IF NOT EXISTS name (
        kind INTEGER NOT NULL,
        within INTEGER NOT NULL,  -- the name begins earlier
        part TEXT NOT NULL,
        id TEXT NOT NULL,
        PRIMARY KEY (kind, within, part, id)
    ) STRICT, WITHOUT ROWID;
    -- Where players stand on the boards of all.
    CREATE TABLE IF NOT EXISTS standing (
        owner TEXT NOT NULL,
        board TEXT NOT NULL,
        score REAL NOT NULL,
        card BLOB NOT NULL,  -- what others see of the player there
        PRIMARY KEY (owner, board)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS highest ON standing (board, score);
    -- How many do at each whole number.
    CREATE TABLE IF NOT EXISTS crowd (
        board TEXT NOT NULL,
        score INTEGER NOT NULL,
        players INTEGER NOT NULL,
        PRIMARY KEY (board, score)
    ) STRICT, WITHOUT ROWID;
)";

// Migrates a file from the time when each account had one secret, in a column of its own. {0} stands for the
// schema above. All of it is one transaction.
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
