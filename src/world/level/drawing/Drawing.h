#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// What is wrong with a drawing, and in which line: "content/maps/harbour.txt:14: 'Q' is not in the legend".
struct DrawingError : std::runtime_error {
    DrawingError(std::string_view file, int line, std::string_view problem);
};

// A map as designers write it: settings, a legend and a picture of characters. docs/maps.md explains it.
class Drawing {
public:
    // "B: ItemBox ItemId=3" is one, and so is "theme: 2".
    struct Entry {
        int Line = 0;
        std::string Text;
    };
    struct Cell {
        int Line = 0;
        char Drawn = ' ';
        Vector2Int At;  // from the lower left corner
    };

    Drawing(std::string file, std::string_view text);

    const std::string& File() const { return _file; }
    const std::map<std::string, Entry>& Settings() const { return _settings; }
    const std::vector<std::pair<char, Entry>>& Legend() const { return _legend; }  // in the file's order
    const std::vector<Cell>& Cells() const { return _cells; }  // all but air, row by row from the top
    int Width() const { return _width; }
    char At(Vector2Int cell) const;  // air outside of the picture

    [[noreturn]] void Fail(int line, std::string_view problem) const {
        throw DrawingError(_file, line, problem);
    }

private:
    struct Row {
        int Line;
        std::string Text;
    };
    void ReadEntry(int line, std::string_view text);
    void AddPiece(const std::vector<Row>& rows);

    std::string _file;
    std::map<std::string, Entry> _settings;
    std::vector<std::pair<char, Entry>> _legend;
    std::vector<Cell> _cells;
    std::map<std::pair<int, int>, char> _drawn;
    int _width = 0;
};

}  // namespace Orvanta
