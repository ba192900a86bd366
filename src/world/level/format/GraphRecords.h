#pragma once

#include <cstdint>
#include <string_view>

// The constants of MS-NRBF, the published file format that map files use. The format defines their values.

namespace Orvanta::MapRecords {

enum class GraphRecord : uint8_t {
    Header = 0,
    ClassWithId = 1,         // an object whose class was described by an earlier object
    UntypedSystemClass = 2,  // like SystemClass, but without the types of the members
    UntypedClass = 3,        // like Class, but without the types of the members
    SystemClass = 4,         // an object with the description of a class of the standard library
    Class = 5,               // an object with the description of a class of another library
    Text = 6,
    Array = 7,
    TypedPrimitive = 8,
    Reference = 9,  // to an object that is elsewhere in the file
    Null = 10,
    End = 11,
    Library = 12,
    FewNulls = 13,  // up to 255 empty items of an array
    ManyNulls = 14,
    PrimitiveArray = 15,
    ObjectArray = 16,
    TextArray = 17,
};

// The kinds of arrays that have one dimension. Map files have no others.
enum class GraphArray : uint8_t {
    Single = 0,
    SingleWithFirstIndex = 3,  // the indices don't begin at 0
};

enum class GraphType : uint8_t {
    Primitive = 0,
    Text = 1,
    Object = 2,
    SystemClass = 3,
    Class = 4,
    ObjectArray = 5,
    TextArray = 6,
    PrimitiveArray = 7,
};

enum class GraphPrimitive : uint8_t {
    Bool = 1,
    Byte = 2,
    Char = 3,
    Decimal = 5,
    Double = 6,
    Int16 = 7,
    Int32 = 8,
    Int64 = 9,
    SByte = 10,
    Float = 11,
    TimeSpan = 12,
    DateTime = 13,
    UInt16 = 14,
    UInt32 = 15,
    UInt64 = 16,
    Null = 17,
    Text = 18,
};

inline constexpr std::string_view GameLibrary =
    "Assembly-CSharp, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
// The beginning of a list's class name. The rest consists of the items' class, a comma, the library and "]]".
inline constexpr std::string_view ListClassPrefix = "System.Collections.Generic.List`1[[";

}  // namespace Orvanta::MapRecords
