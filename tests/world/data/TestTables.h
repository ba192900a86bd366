#pragma once

#include "assets/Assets.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "data/tables/CheckTables.h"
#include "support/FreshFolder.h"

namespace Orvanta {

// A game instance with the game's tables, some of which a test can replace.
class TestTables {
public:
    // Replaces the file of a table. If the tables have been read before, call Assets().UnloadUnused()
    // afterwards, so that the new file is read.
    void Write(std::string_view name, std::string_view text) {
        ReplaceFile(Format("{0}/tables/{1}.tsv", _folder, name), text);
    }

    // Returns what CheckTables reports, without the path of the replaced tables.
    std::string Problems() const {
        const std::string tablesFolder = _folder + "/tables/";
        std::string problems = Join(CheckTables(), "\n");
        for (size_t at; (at = problems.find(tablesFolder)) != problems.npos;)
            problems.erase(at, tablesFolder.size());
        return problems;
    }

private:
    GameInstance _instance;
    GameInstance::Scope _scope{_instance};
    std::string _folder = [] {
        std::string folder = FreshFolder();
        Assets().AddFolder(folder);
        return folder;
    }();
};

}  // namespace Orvanta
