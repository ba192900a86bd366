#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// A mistake in a drawing. The message contains the file and the line: "content/maps/harbour.txt:14: 'Q' is
// not in the legend".
struct DrawingError : std::runtime_error {
    DrawingError(std::string_view file, int line, std::string_view problem);
};

// A map as a text file that designers write: settings, a legend and pictures made of characters. docs/maps.md
// describes the format.
class Drawing {
public:
    // What follows the colon in a line such as "theme: 2" (a setting) or "B: ItemBox ItemId=3" (the legend).
    struct Entry {
        int Line = 0;
        std::string Text;
    };
    struct Cell {
        int Line = 0;
        char Character = ' ';
        Vector2Int Position;  // counted from the lower left corner
    };

    Drawing(std::string file, std::string_view text);

    const std::string& File() const { return _file; }
    const std::map<std::string, Entry>& Settings() const { return _settings; }
    const std::vector<std::pair<char, Entry>>& Legend() const { return _legend; }  // in the file's order
    const std::vector<Cell>& Cells() const { return _cells; }  // without air, from the top row down
    int Width() const { return _width; }
    char At(Vector2Int cell) const;  // a space for air, and outside of the picture

    [[noreturn]] void Fail(int line, std::string_view problem) const {
        throw DrawingError(_file, line, problem);
    }

private:
    struct Row {
        int Line;
        std::string Text;
    };
    void ReadEntry(int line, std::string_view text);
    void AddPicture(const std::vector<Row>& rows);

    std::string _file;
    std::map<std::string, Entry> _settings;
    std::vector<std::pair<char, Entry>> _legend;
    std::vector<Cell> _cells;
    std::map<std::pair<int, int>, char> _characters;  // by the x and y of the cell
    int _width = 0;
};

}  // namespace Orvanta
