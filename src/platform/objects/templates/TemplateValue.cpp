/*
 * Gives typed access to one JSON value, or to the name of a record's member, and converts it to
 * the built-in field types. The ReadValue overloads check the form of a value through the
 * accessors, which report problems to the reader so that the exception names the place in the
 * file. Paths also go through the reader, which looks them up in the plan and returns the created
 * object if there is one.
 */
#include "objects/templates/TemplateValue.h"

#include <charconv>

#include "assets/Assets.h"
#include "core/Color.h"
#include "core/Text.h"
#include "objects/GameObject.h"
#include "objects/templates/TemplateFile.h"
#include "objects/templates/TemplateReader.h"

namespace Orvanta {

// _memberName is set for a value made by Key, which stands for the name and not for the JSON value
// behind it. It therefore counts as a text, whatever type the member has.
bool TemplateValue::IsNull() const {
    return !_memberName && _json->is_null();
}
bool TemplateValue::IsNumber() const {
    return !_memberName && _json->is_number();
}
bool TemplateValue::IsText() const {
    return _memberName || _json->is_string();
}
bool TemplateValue::IsList() const {
    return !_memberName && _json->is_array();
}
bool TemplateValue::IsRecord() const {
    return !_memberName && _json->is_object();
}

bool TemplateValue::Bool() const {
    if (_memberName || !_json->is_boolean()) Fail("expected true or false");
    return _json->get<bool>();
}

double TemplateValue::Number() const {
    if (!IsNumber()) Fail("expected a number");
    return _json->get<double>();
}

// Parses a whole number. Returns false if the text is anything else.
static bool ParseInteger(std::string_view text, int64_t& number) {
    const char* end = text.data() + text.size();
    const auto [parsedEnd, error] = std::from_chars(text.data(), end, number);
    // Both conditions are needed: "3x" parses as 3 but stops before the end, and a number too
    // large for int64_t gives an error.
    return error == std::errc() && parsedEnd == end;
}

int64_t TemplateValue::Integer(int64_t smallest, int64_t largest) const {
    const auto failOutOfRange = [&] { Fail(Format("expected {0} to {1}", smallest, largest)); };
    int64_t number = 0;
    if (_memberName) {  // this is the name of a value, such as "3" in {"3": "gold"}, and so always a text
        if (!ParseInteger(*_memberName, number)) Fail("expected a whole number");
    } else {
        // This rejects 3.0 too, since the JSON library stores it as a floating-point number.
        if (!_json->is_number_integer()) Fail("expected a whole number");
        // This must come before the conversion: 9223372036854775808 is one above INT64_MAX and
        // would become negative as int64_t, so it could pass the range check below.
        const bool isAboveInt64 = _json->is_number_unsigned() && _json->get<uint64_t>() > INT64_MAX;
        if (isAboveInt64) failOutOfRange();
        number = _json->get<int64_t>();
    }
    if (number < smallest || number > largest) failOutOfRange();
    return number;
}

std::string_view TemplateValue::Text() const {
    if (_memberName) return *_memberName;
    if (!IsText()) Fail("expected a text");
    return _json->get_ref<const std::string&>();
}

size_t TemplateValue::Count() const {
    if (!IsList() && !IsRecord()) Fail("expected a list or a record");
    return _json->size();
}

TemplateValue TemplateValue::operator[](size_t index) const {
    // A record is read by position, so record[i] is the value that belongs to record.Key(i). The
    // index must be below Count().
    return {*_reader, IsList() ? (*_json)[index] : *std::next(_json->begin(), ptrdiff_t(index))};
}

TemplateValue TemplateValue::Key(size_t index) const {
    if (!IsRecord()) Fail("expected names with values: { ... }");
    const auto member = std::next(_json->begin(), ptrdiff_t(index));
    // The member's value goes along with its name, because Fail needs a part of the parsed JSON to
    // find the line.
    return {*_reader, *member, &member.key()};
}

void TemplateValue::Fail(std::string_view problem) const {
    _reader->Fail(*_json, problem);
}

void TemplateValue::FailAsUnknownName(const std::vector<std::string_view>& names) const {
    std::vector<std::string_view> known;  // without the empty names of enum values that don't exist
    std::copy_if(
        names.begin(), names.end(), std::back_inserter(known), [](auto name) { return !name.empty(); });
    Fail(Format("'{0}' is none of: {1}", Text(), Join(known, ", ")));
}

// --- references

GameObject* TemplateValue::FindObject() const {
    // Null returns before Find, so it doesn't count as a reference. For a path, a null result
    // means that the reader has no copies and only checked that the object exists.
    return IsNull() ? nullptr : _reader->Find(*this).Copy;
}

void* TemplateValue::FindComponent(CastOrNull cast, std::string_view typeName) const {
    if (IsNull()) return nullptr;
    const auto [plannedObject, createdObject] = _reader->Find(*this);
    for (size_t i = 0; i < plannedObject->Components.size(); ++i) {
        // The default instance shows whether the type fits, even before a copy exists. The first
        // match wins, and its index is the same in the created object.
        const bool hasRightType = cast(plannedObject->Components[i].Type->DefaultInstance());
        if (!hasRightType) continue;
        const bool isOnlyChecked = !createdObject;  // then the component doesn't exist yet
        return isOnlyChecked ? nullptr : cast(*createdObject->Components()[i]);
    }
    Fail(Format("'{0}' has no {1}", Text(), typeName));
}

// Loading an asset doesn't mark the value as containing references, so it doesn't prevent one
// value from being shared by all copies.
detail::AnyAsset TemplateValue::LoadAsset(const detail::AssetKind& kind) const {
    if (IsNull()) return nullptr;
    try {
        return Assets().Load(kind, Text());
    } catch (const std::exception& error) {
        Fail(error.what());
    }
}

// --- the built-in types of fields

namespace {

// Reads a list of at least `minCount` numbers into the given floats. Floats for which the list has no number
// stay unchanged.
void ReadNumbers(const TemplateValue& from, std::initializer_list<float*> into, size_t minCount) {
    if (!from.IsList() || from.Count() < minCount || from.Count() > into.size())
        from.Fail(Format("expected {0} numbers: [...]", into.size()));
    for (size_t i = 0; i < from.Count(); ++i) ReadValue(from[i], *into.begin()[i]);
}

}  // namespace

void ReadValue(const TemplateValue& from, bool& into) {
    into = from.Bool();
}
void ReadValue(const TemplateValue& from, float& into) {
    into = float(from.Number());
}
void ReadValue(const TemplateValue& from, double& into) {
    into = from.Number();
}
void ReadValue(const TemplateValue& from, std::string& into) {
    into = from.Text();
}
void ReadValue(const TemplateValue& from, Vector2& into) {
    ReadNumbers(from, {&into.x, &into.y}, 2);
}
void ReadValue(const TemplateValue& from, Vector3& into) {
    // The third number is optional: [4, 5] changes (1, 2, 3) to (4, 5, 3).
    ReadNumbers(from, {&into.x, &into.y, &into.z}, 2);
}

void ReadValue(const TemplateValue& from, Vector2Int& into) {
    if (!from.IsList() || from.Count() != 2) from.Fail("expected 2 whole numbers: [...]");
    ReadValue(from[0], into.x);
    ReadValue(from[1], into.y);
}

void ReadValue(const TemplateValue& from, Quaternion& into) {
    Vector3 degrees;
    // All three angles are required, because they are read into a new vector and then replace the
    // whole rotation; a missing one couldn't keep its earlier value.
    ReadNumbers(from, {&degrees.x, &degrees.y, &degrees.z}, 3);
    into = Quaternion::FromEuler(degrees);
}

void ReadValue(const TemplateValue& from, Color& into) {
    const std::optional<Color> color = ColorFromText(from.Text());
    if (!color) from.Fail("expected a colour like \"#ff8800\"");
    into = *color;
}

void ReadValue(const TemplateValue& from, Layer& into) {
    try {
        into = from.Text();
    } catch (const std::exception& error) {
        from.Fail(error.what());
    }
}

void ReadValue(const TemplateValue& from, LayerMask& into) {
    // The mask is reset first, so that layers from the default value or an earlier source don't
    // remain. The names in a list are then combined bit by bit.
    into = {};
    const auto addLayer = [&into](const TemplateValue& name) {
        Layer layer;
        ReadValue(name, layer);
        into.Bits |= LayerMask(layer).Bits;
    };
    // A single layer can be written as a plain text instead of a list with one name.
    if (!from.IsList()) return addLayer(from);
    for (size_t i = 0; i < from.Count(); ++i) addLayer(from[i]);
}

void ReadValue(const TemplateValue& from, Ref<GameObject>& into) {
    into = from.FindObject();
}

}  // namespace Orvanta
