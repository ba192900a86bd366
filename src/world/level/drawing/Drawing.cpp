#include "level/drawing/Drawing.h"

#include <algorithm>

#include "core/Text.h"

namespace Orvanta {

DrawingError::DrawingError(std::string_view file, int line, std::string_view problem)
    : std::runtime_error(Format("{0}:{1}: {2}", file, line, problem)) {}

static bool IsAir(char character) {
    return character == ' ' || character == '.';
}

Drawing::Drawing(std::string file, std::string_view text) : _file(std::move(file)) {
    // The text begins with the settings and the legend. After them, each line "map:" begins a picture.
    std::vector<std::vector<Row>> pictures;
    int line = 0;
    for (std::string& row : Split(text, "\n")) {
        ++line;
        row.erase(row.find_last_not_of(" \t\r") + 1);  // spaces at the end of a line have no meaning
        if (row.find('\t') != row.npos) Fail(line, "a tab has no fixed width: use spaces");
        if (row == "map:")
            pictures.emplace_back();
        else if (!pictures.empty())
            pictures.back().push_back({line, row});
        else if (!row.empty() && !row.starts_with("//"))
            ReadEntry(line, row);
    }
    for (const std::vector<Row>& picture : pictures) AddPicture(picture);
    if (_cells.empty()) Fail(line, "there is no picture below a line 'map:'");
    // In most modes, the race starts at the map's first spawn point. Sorting the cells from the top row down
    // makes the topmost spawn point of all pictures the first one.
    std::ranges::stable_sort(
        _cells, std::ranges::greater(), [](const Cell& cell) { return cell.Position.y; });
}

char Drawing::At(Vector2Int cell) const {
    const auto found = _characters.find({cell.x, cell.y});
    return found == _characters.end() ? ' ' : found->second;
}

void Drawing::ReadEntry(int line, std::string_view text) {
    // The search begins at the second character, because the legend can define the character ':' itself.
    const size_t colon = text.find(':', 1);
    if (colon == text.npos) Fail(line, "this is neither a setting 'name: value' nor a character 'X: kind'");
    const std::string name = Trim(text.substr(0, colon));
    const Entry entry{line, Trim(text.substr(colon + 1))};
    const bool isSetting = name.size() > 1;  // an entry of the legend has a single character
    if (isSetting) {
        if (!_settings.emplace(name, entry).second) Fail(line, Format("'{0}' is set twice", name));
        return;
    }
    const char character = name.empty() ? ' ' : name[0];  // Trim turns the name ' ' into an empty text
    if (IsAir(character)) Fail(line, Format("'{0}' always means air", character));
    const auto earlier = std::ranges::find(_legend, character, &std::pair<char, Entry>::first);
    if (earlier != _legend.end())
        Fail(line, Format("'{0}' is in line {1} already", character, earlier->second.Line));
    _legend.emplace_back(character, entry);
}

// Adds a picture to the right of the previous ones. The lowest rows of all pictures are at the same height.
void Drawing::AddPicture(const std::vector<Row>& rows) {
    int height = int(rows.size());
    while (height > 0 && rows[size_t(height - 1)].Text.empty()) --height;  // ignores empty lines at the end
    int width = 0;
    for (int row = 0; row < height; ++row) {
        const auto& [line, text] = rows[size_t(row)];
        width = std::max(width, int(text.size()));
        for (int column = 0; column < int(text.size()); ++column) {
            const char character = text[size_t(column)];
            if (IsAir(character)) continue;
            const Vector2Int position{_width + column, height - 1 - row};
            _cells.push_back({line, character, position});
            _characters[{position.x, position.y}] = character;
        }
    }
    _width += width;
}

}  // namespace Orvanta
