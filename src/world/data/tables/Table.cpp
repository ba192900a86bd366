/*
 * Holds a registry of tables and, for each game instance, the contents loaded for them. A table
 * registers itself when it is constructed, and its position in the registry is also the position
 * of its contents in `installed`. LoadTables reads and checks everything before it installs
 * anything, so a failed load leaves the earlier contents in use.
 */
#include "data/tables/Table.h"

#include "assets/Assets.h"
#include "foundations/Lists.h"

namespace Orvanta {

namespace {

// The list is a static inside a function, so it exists before the first global table registers,
// whatever the order of initialization.
std::vector<const AnyTable*>& RegisteredTables() {
    static std::vector<const AnyTable*> tables;
    return tables;
}

// The loaded contents of all tables, in the order of AnyTable::All().
PerGameInstance<std::vector<AnyTable::Contents>> installed;
// Contents that KeepTables() keeps in memory, so that references to their rows stay valid.
PerGameInstance<std::vector<AnyTable::Contents>> retained;

}  // namespace

AnyTable::AnyTable(std::string_view name, std::string_view file)
    : Name(name),
      File(file),
      _index(RegisteredTables().size()) {
    RegisteredTables().push_back(this);
}

const std::vector<const AnyTable*>& AnyTable::All() {
    return RegisteredTables();
}

void AnyTable::Install(Contents contents) const {
    installed->resize(std::max(installed->size(), All().size()));
    (*installed)[_index] = std::move(contents);
}

const void* AnyTable::Installed() const {
    const std::vector<Contents>& contents = *installed;
    return _index < contents.size() ? contents[_index].get() : nullptr;
}

void KeepTables() {
    // Copies only the shared pointers; the rows stay where they are.
    retained->insert(retained->end(), installed->begin(), installed->end());
}

void LoadTables(const std::vector<const AnyTable*>& tables) {
    SheetReport report;
    std::vector<AnyTable::Contents> newContents;
    for (const AnyTable* table : tables) {
        try {
            const Asset<Sheet> sheet = Assets().Load<Sheet>(Format("tables/{0}", table->File));
            newContents.push_back(table->Read(*sheet, report));
        } catch (const std::exception& error) {
            report.Problems.push_back(error.what());
        }
    }
    if (!report.Problems.empty()) throw std::runtime_error(Join(Distinct(report.Problems), "\n"));
    // A table that failed to load added nothing to newContents. The two lists match by index only
    // because any problem has thrown above.
    for (size_t i = 0; i < tables.size(); ++i) tables[i]->Install(std::move(newContents[i]));
}

}  // namespace Orvanta
