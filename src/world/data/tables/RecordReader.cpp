#include "data/tables/Column.h"
#include "foundations/Numbers.h"

namespace Orvanta {

void SheetReport::Refer(size_t row, std::string place, std::string_view table, std::string_view key) {
    std::string trimmed = Trim(key);
    if (trimmed.empty() || trimmed == "0" || trimmed == "-1") return;
    References.push_back({row, std::move(place), table, std::move(trimmed)});
}

void RecordReader::FindColumn(const Column& column) {
    Places places;
    for (size_t i = 0; i < _sheet.Columns(); ++i) {
        const std::string_view name = _sheet.Name(i);
        const bool wanted =
            column._isPart ? name.find(column._name) != name.npos : name == column._name && places.empty();
        if (wanted) places.push_back(i);
    }
    if (places.empty()) _report.Problems.push_back(_sheet.Missing(column._name));
    for (size_t i = 0; column._isPart && i < places.size(); ++i) {
        const std::string_view name = _sheet.Name(places[i]);
        if (ParseNumber<int32_t>(name.substr(name.rfind('_') + 1)) != int(i) + 1)
            _report.Problems.push_back(
                Format("{0}: comes as number {1}", _sheet.Place(Sheet::Names, places[i]), i + 1));
    }
    _fields.push_back(std::move(places));
}

void RecordReader::ReportColumns() {
    std::vector<bool> read(_sheet.Columns());
    for (const Places& places : _fields)
        for (const size_t place : places) read[place] = true;
    for (size_t i = 0; i < read.size(); ++i)
        _report.Columns.push_back({_sheet.Place(Sheet::Names, i), read[i]});
}

bool RecordReader::TakeText(const Column& column, const Places& places, std::string_view& text) {
    if (places.empty()) return false;
    text = _sheet.Cell(_row, places[0]);
    if (_report.IsThorough) Check(column, places[0], text);
    return !text.empty() || !column._hasDefault;
}

std::vector<RecordReader::ListItem> RecordReader::TakeList(const Column& column, const Places& places) {
    std::vector<ListItem> items;
    for (const size_t place : places) {
        const std::string_view cell = _sheet.Cell(_row, place);
        if (column._isPart)
            items.push_back({place, std::string(cell)});
        else if (!cell.empty())
            for (const std::string& piece : Split(cell, {&column._separator, 1}))
                items.push_back({place, Trim(piece)});
    }
    if (!_report.IsThorough) return items;
    for (const ListItem& item : items) Check(column, item.Place, item.Text);
    if (column._values && !items.empty() && items.size() != column._values)
        Report(places[0], _sheet.Cell(_row, places[0]), Format("{0} values", column._values));
    return items;
}

void RecordReader::Check(const Column& column, size_t place, std::string_view text) {
    if (column._isFilled && text.empty())
        _report.Problems.push_back(Format("{0}: is empty", _sheet.Place(_row, place)));
    if (!column._table.empty()) _report.Refer(_row, _sheet.Place(_row, place), column._table, text);
}

void RecordReader::CheckNumber(const Column& column, size_t place, std::string_view text, double number) {
    const bool leadsNowhere = column._default < 0 || !column._table.empty();
    if (number < 0 && !column._isSigned && !leadsNowhere) Report(place, text, "no sign");
    if (!column._isCounted) return;
    const double next = _row == 0 ? column._first : _count + 1;
    if (number != column._first && number != next) Report(place, text, Format("{0}", next));
    _count = number;
}

bool RecordReader::Matters(const Column& column) const {
    return _report.IsThorough || !column._isLenient;
}

void RecordReader::Report(size_t place, std::string_view text, std::string_view expected) {
    const std::string found = text.empty() ? "is empty" : Format("'{0}' is wrong", text);
    _report.Problems.push_back(Format("{0}: {1}; expected {2}", _sheet.Place(_row, place), found, expected));
}

std::string RecordReader::ListNames(const std::vector<std::string_view>& names) {
    std::string list;
    for (const std::string_view name : names)
        if (!name.empty()) list.append(list.empty() ? "" : ", ").append(name);
    return list;
}

}  // namespace Orvanta
