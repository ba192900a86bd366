#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "assets/AssetKind.h"
#include "core/EnumNames.h"
#include "core/Json.h"
#include "core/Ref.h"
#include "core/TypeName.h"

namespace Orvanta {

class Component;
class GameObject;
class Layer;
class TemplateReader;
struct Color;
struct LayerMask;
struct Quaternion;
struct Vector2;
struct Vector2Int;
struct Vector3;

// A value in a template file. Reading it as a wrong type throws an error that names the file, the object and
// the field.
//
// To support a field of another type, declare this function next to the type and in its namespace:
//
//     void ReadValue(const TemplateValue& from, Curve& into);
//
// `into` contains the default value from the code, so the function needn't set what the file leaves out.
class TemplateValue {
public:
    bool IsNull() const;
    bool IsNumber() const;
    bool IsText() const;
    bool IsList() const;
    bool IsRecord() const;

    bool Bool() const;
    double Number() const;
    int64_t Integer(int64_t smallest, int64_t largest) const;
    std::string_view Text() const;

    // These functions access the elements of a list, or the values of a record in the order of the file.
    size_t Count() const;
    TemplateValue operator[](size_t index) const;
    TemplateValue Key(size_t index) const;  // the name of a value in a record

    // Returns the object whose path in the same template is this text, such as "Model/Arm", or "." for the
    // template's root.
    GameObject* FindObject() const;
    // A function that casts a component to a class, or returns null if the component isn't of this class.
    using CastOrNull = void* (*)(Component&);
    // Finds the object whose path is this text, and returns its first component that `cast` can cast. Throws
    // if it has no such component.
    void* FindComponent(CastOrNull cast, std::string_view typeName) const;

    detail::AnyAsset LoadAsset(const detail::AssetKind& kind) const;

    [[noreturn]] void Fail(std::string_view problem) const;
    [[noreturn]] void FailAsUnknownName(const std::vector<std::string_view>& names) const;

private:
    friend class TemplateReader;
    TemplateValue(TemplateReader& reader, const Json& json, const std::string* memberName = nullptr)
        : _reader(&reader),
          _json(&json),
          _memberName(memberName) {}

    TemplateReader* _reader;
    const Json* _json;
    // Not null if this object stands for the name of a member in a record, and not for the member's value.
    const std::string* _memberName;
};

void ReadValue(const TemplateValue& from, bool& into);
void ReadValue(const TemplateValue& from, float& into);
void ReadValue(const TemplateValue& from, double& into);
void ReadValue(const TemplateValue& from, std::string& into);
void ReadValue(const TemplateValue& from, Vector2& into);     // [x, y]
void ReadValue(const TemplateValue& from, Vector2Int& into);  // [x, y]
void ReadValue(const TemplateValue& from, Vector3& into);     // [x, y] or [x, y, z]
void ReadValue(const TemplateValue& from, Quaternion& into);  // Euler degrees, [x, y, z]
void ReadValue(const TemplateValue& from, Color& into);       // "#ff8800", or "#ff880080" with opacity
void ReadValue(const TemplateValue& from, Layer& into);       // "Ground"
void ReadValue(const TemplateValue& from, LayerMask& into);   // "Ground" or ["Ground", "Npc"]
void ReadValue(const TemplateValue& from, Ref<GameObject>& into);

template <class Number>
requires std::is_integral_v<Number>
void ReadValue(const TemplateValue& from, Number& into) {
    using Limits = std::numeric_limits<Number>;
    // Integer returns an int64_t, so it can't read the largest numbers of a uint64_t.
    constexpr int64_t maximum = int64_t(std::min<uint64_t>(Limits::max(), INT64_MAX));
    into = Number(from.Integer(Limits::min(), maximum));
}

template <class Enum>
requires std::is_enum_v<Enum>
void ReadValue(const TemplateValue& from, Enum& into) {
    const std::optional<Enum> value = EnumFromName<Enum>(from.Text());
    if (!value) from.FailAsUnknownName(EnumNames<Enum>());
    into = *value;
}

template <class T>
void ReadValue(const TemplateValue& from, Ref<T>& into) {
    static_assert(sizeof(T) > 0, "where the component is made, include the class that its field refers to");
    const auto cast = [](Component& component) -> void* { return dynamic_cast<T*>(&component); };
    into = static_cast<T*>(from.FindComponent(cast, TypeName<T>()));
}

// Loads any kind of asset, such as another template, by its key.
template <class T>
void ReadValue(const TemplateValue& from, Asset<T>& into) {
    static_assert(
        sizeof(T) > 0, "where the component is made, include the class of asset that its field holds");
    into = std::static_pointer_cast<const T>(from.LoadAsset(detail::assetKind<T>));
}

// Lists and dictionaries from the file replace the default values instead of extending them.
template <class List>
requires requires(List list, typename List::value_type value) {
    list.push_back(value);
}
void ReadValue(const TemplateValue& from, List& into) {
    into.clear();
    for (size_t i = 0; i < from.Count(); ++i) {
        typename List::value_type value{};
        ReadValue(from[i], value);
        into.push_back(std::move(value));
    }
}

template <class Dictionary>
requires requires {
    typename Dictionary::mapped_type;
}
void ReadValue(const TemplateValue& from, Dictionary& into) {
    into.clear();
    for (size_t i = 0; i < from.Count(); ++i) {
        typename Dictionary::key_type key{};
        ReadValue(from.Key(i), key);
        ReadValue(from[i], into[key]);
    }
}

}  // namespace Orvanta
