#include "level/drawing/MapCompiler.h"

#include <algorithm>
#include <set>

#include "assets/Assets.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/ThemeData.h"
#include "level/drawing/Distances.h"
#include "level/drawing/ObjectSettings.h"
#include "level/format/Settings.h"
#include "level/storage/MapUtils.h"
#include "level/theme/UserThemeData.h"

namespace Orvanta {

using namespace MapRecords;
namespace {

constexpr std::string_view GroundCharacters = "#/\\|=";
constexpr std::string_view CheckPointCharacters = "123456789abcdefghijklmnopqrstuvwxyz";
constexpr int BuiltIn = 0;    // stands for the line of built-in entries of the legend, which have none
constexpr int FirstLine = 1;  // the line that errors name if they concern the whole drawing

const std::pair<char, std::string_view> BuiltInLegend[] = {
    {'S', "SpawnPoint"},
    {'<', "BotTrigger BotTriggerType=Left Cooldown=0.1"},
    {'>', "BotTrigger BotTriggerType=Right Cooldown=0.1"},
    // Each '^' places three triggers, one for each difficulty of bots. Better bots jump with a smaller random
    // delay, and fail less often.
    {'^', "BotTrigger BotTriggerType=Jump BotDifficultyType=Hard Cooldown=0.3 DelayRandomSize=0.01"},
    {'^',
        "BotTrigger BotTriggerType=Jump BotDifficultyType=Normal Cooldown=0.3 DelayRandomSize=0.03 "
        "Probability=0.97"},
    {'^',
        "BotTrigger BotTriggerType=Jump BotDifficultyType=Easy Cooldown=0.3 DelayRandomSize=0.05 "
        "Probability=0.9"},
};

// The settings of a drawing, and the members of UserLevelData that they set.
const std::pair<std::string_view, std::string_view> MapSettings[] = {
    {"name", "Name"},
    {"theme", "ThemeID"},
    {"behind", "Behind"},
    {"mode", "ModeType"},
    {"camera", "CameraMode"},
    {"dead zone", "DeadZoneOn"},
};

class MapCompiler {
public:
    explicit MapCompiler(const Drawing& drawing) : _drawing(drawing) {}

    UserLevelData Compile() {
        ReadSettings();
        ReadLegend();
        FindMiddle();
        PlaceGround();
        for (const Kind& kind : _kinds) PlaceObjects(kind);
        for (const Kind& kind : _kinds) ConnectWithTarget(kind);
        for (const Kind& kind : _kinds) ConnectWithRails(kind);
        RequireCourse();
        NumberSavePoints();
        return std::move(_map);
    }

private:
    // Throws if the map lacks a start, checkpoints or a goal that its mode needs.
    void RequireCourse() const {
        if (_map.SpawnPointSaves.empty())
            _drawing.Fail(FirstLine, "nobody can start: the picture has no 'S'");
        if (_map.CheckPointSaves.empty() && _map.ModeType == ModeType::Main)
            _drawing.Fail(FirstLine, "nobody can lead: the picture has no checkpoints '1', '2' and so on");
        if (HasGoal(_map.ModeType) && _map.GoalAreaSaves.empty())
            _drawing.Fail(FirstLine, Format("nobody can finish: in {0} there is a GoalArea", _map.ModeType));
    }

    using LegendEntry = std::pair<char, Drawing::Entry>;  // a character and the text that explains it

    // The kind of object that a character of the legend stands for.
    struct Kind {
        char Character;
        int Line;  // of the entry in the legend, or BuiltIn
        ObjectSettings Settings;
        const RecordClass::Member* List;  // the member of UserLevelData that contains these objects
    };

    // Calls `action`, and adds the file and line to errors that it throws.
    template <class Action>
    void WithErrorsInLine(int line, Action action) const {
        try {
            action();
        } catch (const DrawingError&) {
            throw;
        } catch (const std::exception& error) {
            _drawing.Fail(line, error.what());
        }
    }

    void ReadSettings() {
        _map.FlagData = UserLevelDataFlag::Official;
        _map.ThemeID = 1;
        _map.CameraMode = CameraMode::Personal;
        _map.CreatorId = _map.CreatorTag = OfficialCreatorId;
        _map.Name = NameOfFile();
        for (const auto& [name, entry] : _drawing.Settings())
            WithErrorsInLine(entry.Line, [&] { ReadSetting(name, entry.Text); });
        if (!_map.Behind.empty())
            WithErrorsInLine(_drawing.Settings().at("behind").Line,
                [&] { Scenery::RequireValidWishes(Theme(), _map.Behind); });
        if (!MapUtils::IsValidName(_map.Name))
            _drawing.Fail(FirstLine,
                Format("the map can't be called '{0}': give it a 'name:' of 3 to 20 letters, digits, "
                       "dots and spaces",
                    _map.Name));
        _map.DocId = _map.CreatorId + "-" + _map.Name;
    }
    void ReadSetting(std::string_view name, const std::string& text) {
        if (name == "checkpoint size") {
            _checkPointSettings.Values = {{"CheckPointSize", text}};
            return;
        }
        const auto known =
            std::ranges::find(MapSettings, name, &std::pair<std::string_view, std::string_view>::first);
        if (known == std::end(MapSettings))
            throw std::runtime_error(Format("there is no setting '{0}'", name));
        SetSetting(ClassOf<UserLevelData>(), &_map, known->second, text);
        if (name == "theme") RequireKnownTheme();
        if (_map.ModeType == ModeType::All) throw std::runtime_error("a map has one mode, not All");
    }
    void RequireKnownTheme() const {
        std::string themes;
        for (const auto& [id, theme] : DataManager::ThemeData) {
            if (id == _map.ThemeID) return;
            themes += Format(" {0} ({1})", id, theme.Name);
        }
        throw std::runtime_error(Format("there is no theme {0}, only:{1}", _map.ThemeID, themes));
    }
    const UserThemeData& Theme() const {
        return *Assets().Load<UserThemeData>(DataManager::ThemeData[_map.ThemeID].ThemeDataPath);
    }
    // Returns the map's default name, such as "Two towers" for "two_towers.txt".
    std::string NameOfFile() const {
        std::string name = _drawing.File().substr(_drawing.File().rfind('/') + 1);
        name.resize(std::min(name.size(), name.rfind('.')));
        std::ranges::replace(name, '_', ' ');
        if (!name.empty()) name[0] = char(std::toupper(name[0]));
        return name;
    }

    // Fills _kinds from the built-in legend and that of the drawing. Objects are placed in the order of
    // _kinds, so checkpoint '1' comes before checkpoint '2'.
    void ReadLegend() {
        std::vector<LegendEntry> entries;
        for (const auto& [character, text] : BuiltInLegend)
            entries.push_back({character, {BuiltIn, std::string(text)}});
        for (const char character : CheckPointCharacters)
            entries.push_back({character, {BuiltIn, "CheckPoint"}});
        for (const LegendEntry& custom : _drawing.Legend()) AddOrReplaceEntry(entries, custom);
        for (const auto& [character, entry] : entries) AddKind(character, entry);
        RequireKnownCharacters();
    }
    // Adds an entry of the drawing's legend. The entry replaces all built-in entries for the same character.
    void AddOrReplaceEntry(std::vector<LegendEntry>& entries, const LegendEntry& custom) const {
        const char character = custom.first;
        if (IsGroundCharacter(character))
            _drawing.Fail(custom.second.Line, Format("'{0}' always means ground", character));
        const auto hasThisCharacter = [character](
                                          const LegendEntry& entry) { return entry.first == character; };
        const auto builtIn = std::ranges::find_if(entries, hasThisCharacter);
        if (builtIn == entries.end()) return entries.push_back(custom);
        *builtIn = custom;
        entries.erase(std::remove_if(builtIn + 1, entries.end(), hasThisCharacter), entries.end());
    }
    void RequireKnownCharacters() const {
        for (const Drawing::Cell& cell : _drawing.Cells())
            if (!IsGroundCharacter(cell.Character) &&
                std::ranges::find(_kinds, cell.Character, &Kind::Character) == _kinds.end())
                _drawing.Fail(cell.Line, Format("'{0}' is not in the legend", cell.Character));
    }
    void AddKind(char character, const Drawing::Entry& entry) {
        ObjectSettings settings = ObjectSettings::Read(_drawing, entry);
        if (settings.Kind == "CheckPoint" && entry.Line == BuiltIn)
            settings.Values = _checkPointSettings.Values;
        const auto* list = FindListOfKind(settings.Kind);
        if (!list)
            _drawing.Fail(entry.Line,
                Format("there is no kind '{0}', only: {1}", settings.Kind, Join(KindNames(), ", ")));
        _kinds.push_back({character, entry.Line, std::move(settings), list});
    }
    static const RecordClass::Member* FindListOfKind(std::string_view kind) {
        if (kind == "Decoration") return ClassOf<UserLevelData>().Find("DecorationSaves");
        const auto type = EnumFromName<InteractionType>(kind);
        return type ? FindObjectList(*type) : nullptr;
    }
    std::vector<std::string_view> KindNames() const {
        std::vector<std::string_view> names{"Decoration"};
        ForEachKind(_map, [&names](InteractionType type, const auto&) { names.push_back(EnumName(type)); });
        std::ranges::sort(names);
        return names;
    }

    // Finds the cell that gets the coordinates (0, 0) in the map file.
    void FindMiddle() {
        Vector2Int lowest = _drawing.Cells().front().Position, highest = lowest;
        for (const Drawing::Cell& cell : _drawing.Cells()) {
            lowest = {std::min(lowest.x, cell.Position.x), std::min(lowest.y, cell.Position.y)};
            highest = {std::max(highest.x, cell.Position.x), std::max(highest.y, cell.Position.y)};
        }
        _middle = {lowest.x / 2 + highest.x / 2, lowest.y / 2 + highest.y / 2};
    }
    Grid ToGrid(Vector2Int cell) const { return {cell.x - _middle.x, cell.y - _middle.y}; }

    // --- ground

    static bool IsGroundCharacter(char character) {
        return GroundCharacters.find(character) != GroundCharacters.npos;
    }
    bool IsGround(Vector2Int cell) const { return IsGroundCharacter(_drawing.At(cell)); }

    // Adds the ground of the drawing to the map. The ID of a tile, wire bar or climbable wall is the index of
    // its style in the theme. All themes have the styles of tiles in the order of TileBlockType, and those of
    // climbable walls in the order of ClimbDirection, so the values of these enumerations are also the IDs.
    void PlaceGround() {
        std::vector<std::pair<Vector2Int, TileSave>> tiles;
        for (const Drawing::Cell& cell : _drawing.Cells()) {
            if (cell.Character == '=') {
                constexpr int32_t onlyStyle = 0;
                _map.WireSaves.push_back({.ID = onlyStyle, .Grid = ToGrid(cell.Position)});
            } else if (cell.Character == '|') {
                const bool isOpenToLeft = !IsGround(cell.Position + Vector2Int{-1, 0});
                const ClimbDirection side = isOpenToLeft ? ClimbDirection::Left : ClimbDirection::Right;
                _map.ClimbSaves.push_back(
                    {.ID = int32_t(side), .Grid = ToGrid(cell.Position), .Direction = side});
            } else if (IsGroundCharacter(cell.Character)) {
                const TileBlockType type = TileTypeOf(cell);
                tiles.push_back(
                    {cell.Position, {.ID = int32_t(type), .Grid = ToGrid(cell.Position), .TileType = type}});
            }
        }
        FillChunks(tiles);
    }

    // A slope is a ceiling if there is ground above it and none below it, otherwise a floor.
    TileBlockType TileTypeOf(const Drawing::Cell& cell) const {
        if (cell.Character == '#') return TileBlockType::Block;
        const bool isCeiling =
            !IsGround(cell.Position + Vector2Int{0, -1}) && IsGround(cell.Position + Vector2Int{0, 1});
        if (cell.Character == '/') return isCeiling ? TileBlockType::EaveRight : TileBlockType::RampLeft;
        return isCeiling ? TileBlockType::EaveLeft : TileBlockType::RampRight;
    }

    // Distributes the tiles to chunks. Both the chunks and the tiles within a chunk are sorted from left to
    // right, and within a column from the bottom up.
    void FillChunks(std::vector<std::pair<Vector2Int, TileSave>>& tiles) {
        if (tiles.empty()) return;
        std::ranges::sort(tiles, {}, [](const auto& tile) { return std::pair(tile.first.x, tile.first.y); });
        Vector2Int lowest = tiles[0].first, highest = lowest;
        for (const auto& [position, tile] : tiles) {
            lowest.y = std::min(lowest.y, position.y);
            highest = {std::max(highest.x, position.x), std::max(highest.y, position.y)};
        }
        const int rows = (highest.y - lowest.y) / UserLevelData::CHUNK_SIZE_Y + 1;
        const int columns = (highest.x - lowest.x) / UserLevelData::CHUNK_SIZE_X + 1;
        for (int column = 0; column < columns; ++column)
            for (int row = 0; row < rows; ++row) _map.ChunkSaves.push_back({{column, row}, {}});
        for (const auto& [position, tile] : tiles) {
            const int column = (position.x - lowest.x) / UserLevelData::CHUNK_SIZE_X;
            const int row = (position.y - lowest.y) / UserLevelData::CHUNK_SIZE_Y;
            _map.ChunkSaves[size_t(column * rows + row)].TileSaves.push_back(tile);
        }
    }

    // --- objects

    void PlaceObjects(const Kind& kind) {
        for (const Drawing::Cell& cell : _drawing.Cells())
            if (cell.Character == kind.Character) PlaceObject(kind, cell);
    }
    void PlaceObject(const Kind& kind, const Drawing::Cell& cell) {
        std::vector<Drawing::Cell>& placedCells = _placedCells[kind.Character];
        placedCells.push_back(cell);
        if (kind.Settings.Kind == "CheckPoint" && placedCells.size() > 1)
            _drawing.Fail(cell.Line, Format("checkpoint '{0}' is there twice", kind.Character));
        AddRecord(kind, ToGrid(cell.Position));
        if (kind.Settings.Kind == "SpawnPoint") PrepareSpawnPoint(cell);
        if (kind.Settings.Kind == "TextBoxBlock")
            WithErrorsInLine(kind.Line, [&] { RequireLocalizedSign(); });
        if (IsOffset(kind.Settings.Target)) WithErrorsInLine(kind.Line, [&] { SetRailEnd(kind); });
    }
    // Adds an object to the map, with the settings from the kind's entry in the legend. `kind.List` describes
    // the member of UserLevelData that lists the objects of this kind.
    void AddRecord(const Kind& kind, Grid grid) {
        void* list = reinterpret_cast<char*>(&_map) + kind.List->Offset;
        constexpr size_t unusedIndex = 0;  // lists always add the new item at their end
        void* record = kind.List->Type.MakeItem(list, unusedIndex);
        const RecordClass& recordClass = *kind.List->Type.Class;
        WithErrorsInLine(kind.Line, [&] {
            for (const auto& [name, value] : kind.Settings.Values)
                SetSetting(recordClass, record, name, value);
        });
        void* gridMember = static_cast<char*>(record) + recordClass.Find("Grid")->Offset;
        *static_cast<Grid*>(gridMember) = grid;
    }

    // TouchDropBlocks count as floor, since they carry a runner for a while.
    bool IsFloor(Vector2Int cell) const {
        const auto kind = std::ranges::find(_kinds, _drawing.At(cell), &Kind::Character);
        return IsGround(cell) || (kind != _kinds.end() && kind->Settings.Kind == "TouchDropBlock");
    }

    // Places the four runners in a row, unless the legend of the drawing sets their places (SubPoints).
    // Throws if a runner would start in the air or inside the ground.
    void PrepareSpawnPoint(const Drawing::Cell& cell) {
        UserSpawnPointSave& point = _map.SpawnPointSaves.back();
        const bool isSetByLegend = point.SubPoints[0].has_value();
        if (!isSetByLegend) point.SubPoints = {Grid{3, 0}, Grid{1, 0}, Grid{-1, 0}, Grid{-3, 0}};
        const int facing = point.Direction == SpawnPointDirection::Left ? -1 : 1;
        for (const std::optional<Grid>& subPoint : point.SubPoints) {
            const Grid offset = subPoint.value_or(Grid{0, 0});
            RequireRoomForRunner(cell, {facing * offset.X, offset.Y});
        }
    }
    void RequireRoomForRunner(const Drawing::Cell& spawnPoint, Vector2Int offset) const {
        const Vector2Int feet = spawnPoint.Position + offset;
        const Vector2Int head = feet + Vector2Int{0, 1};
        const char* problem = nullptr;
        if (!IsFloor(feet + Vector2Int{0, -1})) problem = "in the air";
        if (IsGround(feet) || IsGround(head)) problem = "inside the ground";
        if (!problem) return;
        _drawing.Fail(
            spawnPoint.Line, Format("a runner would start {0}, {1} cells to the {2} of '{3}'", problem,
                                 std::abs(offset.x), offset.x < 0 ? "left" : "right", spawnPoint.Character));
    }

    // A sign in an official map needs the key of a localized text. Only signs in players' maps can have plain
    // text.
    void RequireLocalizedSign() const {
        const std::string& key = _map.TextBoxBlockSaves.back().Text;
        if (!LocalizationManager::Storage.Find(key))
            throw std::runtime_error(Format(
                "'{0}' is no key of LocalizationData.tsv, by which all players could read the sign", key));
    }

    // In the legend, "to=" names the character of another object, or for a rail an offset in cells such as
    // "(6,0)". Returns true for an offset.
    static bool IsOffset(const std::string& to) { return to.starts_with('('); }

    // Sets the end of the rail that was placed last, from the offset in the legend.
    void SetRailEnd(const Kind& kind) {
        if (kind.Settings.Kind != "Rail") throw std::runtime_error("only a Rail leads to cells");
        UserInteractionRailSave& rail = _map.InteractionRailSaves.back();
        SetSetting(ClassOf<UserInteractionRailSave>(), &rail, "TargetGrid", kind.Settings.Target);
        rail.TargetGrid = {rail.Grid.X + rail.TargetGrid.X, rail.Grid.Y + rail.TargetGrid.Y};
    }

    // True if the cell is exactly halfway between the two ends of a rail. If the ends are an odd number of
    // cells apart, the rail has no such cell, so no object can ride it.
    bool IsInMiddleOfRail(Grid grid) const {
        return std::ranges::any_of(_map.InteractionRailSaves, [grid](const UserInteractionRailSave& rail) {
            const Grid sumOfEnds{rail.Grid.X + rail.TargetGrid.X, rail.Grid.Y + rail.TargetGrid.Y};
            return sumOfEnds == Grid{2 * grid.X, 2 * grid.Y};
        });
    }

    // Connects the objects that stand in the middle of a rail with this rail, so that they ride it.
    void ConnectWithRails(const Kind& kind) {
        constexpr std::string_view cantRide[] = {
            "SpawnPoint", "BotTrigger", "CheckPoint", "Rail", "Decoration"};
        if (std::ranges::find(cantRide, kind.Settings.Kind) != std::end(cantRide)) return;
        const std::string& ride = kind.Settings.RideMode;
        if (!ride.empty() && ride != "Reversed" && ride != "OnTouch" && ride != "Reversed,OnTouch")
            _drawing.Fail(
                kind.Line, Format("ride can't be '{0}', only Reversed, OnTouch or Reversed,OnTouch", ride));
        const RailObjectMode mode =
            ride.starts_with("Reversed") ? RailObjectMode::Reversed : RailObjectMode::Normal;
        const bool startsOnTouch = ride.ends_with("OnTouch");
        for (const Drawing::Cell& cell : _placedCells[kind.Character]) {
            const Grid grid = ToGrid(cell.Position);
            if (IsInMiddleOfRail(grid))
                _map.RailConnections.push_back({grid, mode, startsOnTouch});
            else if (!ride.empty())
                _drawing.Fail(cell.Line, Format("'{0}' is not in the middle of a rail", kind.Character));
        }
    }

    // Connects an object with the one whose character "to=" names in the legend. Each of the two characters
    // must be in the picture exactly once. Does nothing if "to=" is missing or contains an offset.
    void ConnectWithTarget(const Kind& kind) {
        if (kind.Settings.Target.empty() || IsOffset(kind.Settings.Target)) return;
        const auto findSingleCell = [&](const std::string& character) {
            const auto found = character.size() == 1 ? _placedCells.find(character[0]) : _placedCells.end();
            if (found == _placedCells.end() || found->second.size() != 1)
                _drawing.Fail(
                    kind.Line, Format("'{0}' must be in the picture once to be connected", character));
            return ToGrid(found->second[0].Position);
        };
        const Grid start = findSingleCell(std::string(1, kind.Character));
        const Grid end = findSingleCell(kind.Settings.Target);
        if (kind.Settings.Kind == "Rail")
            std::ranges::find(_map.InteractionRailSaves, start, &UserInteractionSave::Grid)->TargetGrid = end;
        else if (kind.Settings.Kind == "PathBlocker")
            _map.PathBlockerConnections.push_back({start, end});
        else if (kind.Settings.Kind == "TeleportArea")
            _map.TeleportAreaConnections.push_back({start, end});
        else if (kind.Settings.Kind == "Waygate")
            _map.WaygateConnections.push_back({start, end});
        else
            _drawing.Fail(kind.Line, Format("a {0} leads nowhere: leave 'to=' out", kind.Settings.Kind));
    }

    // Numbers the save points by their distance from the start, because players respawn at the save point
    // with the highest number of those that they have touched. Numbers that the legend sets are kept.
    void NumberSavePoints() {
        if (_map.SavePointSaves.empty()) return;
        const auto toCell = [this](Grid grid) { return Vector2Int{grid.X, grid.Y} + _middle; };
        std::vector<Distances::Door> doors;
        const auto addDoors = [&](const auto& connections) {
            for (const auto& connection : connections)
                doors.emplace_back(toCell(connection.StartGrid), toCell(connection.EndGrid));
        };
        addDoors(_map.TeleportAreaConnections);
        addDoors(_map.WaygateConnections);
        const Distances distances(_drawing, toCell(_map.SpawnPointSaves[0].Grid), doors);
        for (UserSavePointSave& savePoint : _map.SavePointSaves) {
            const bool isSetByLegend = savePoint.Index != 0;
            if (!isSetByLegend) savePoint.Index = distances.To(toCell(savePoint.Grid)).value_or(0);
        }
    }

    const Drawing& _drawing;
    UserLevelData _map;
    ObjectSettings _checkPointSettings;
    std::vector<Kind> _kinds;
    std::map<char, std::vector<Drawing::Cell>> _placedCells;  // by the character of the object
    Vector2Int _middle;
};

}  // namespace

UserLevelData CompileMap(const Drawing& drawing) {
    return MapCompiler(drawing).Compile();
}

DrawnMap DrawnMap::FromFile(const AssetFile& file) {
    return {CompileMap(Drawing(file.Path, file.Content))};
}

}  // namespace Orvanta
