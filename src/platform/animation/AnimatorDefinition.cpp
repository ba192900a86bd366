/*
 * Turns the JSON of an animator into a definition whose parts refer to each other by index. This
 * takes two passes: the ReadValue overloads fill the Parsed structs, which keep names as text, and
 * DefinitionBuilder then resolves these names while it adds to its result. The order of building
 * matters, because a name can only be resolved once its element is in the list. Mistakes are
 * reported by Fail on the template value concerned, and the code after such a call relies on it
 * not returning. Definitions from a file and those written directly into a template field both
 * pass through Read.
 */
#include "animation/AnimatorDefinition.h"

#include <sstream>

#include "animation/ClipCall.h"
#include "animation/StateBehaviour.h"
#include "objects/templates/RecordFile.h"

namespace Orvanta {

namespace {

using Definition = AnimatorDefinition;
using ParameterType = Definition::ParameterType;
using Operator = Definition::Condition::Operator;

// --- the content of an animator's JSON, in which states, clips and parameters are referred to by name

// A JSON object whose values all have the type T, such as "states" in the definition of an animator. The
// members stay in the order in which they are written there.
template <class T>
struct Record {
    // The order has a meaning: a layer starts in its first state, and the indices in the
    // definition follow this order.
    std::vector<std::pair<std::string, T>> Members;
};
template <class T>
void ReadValue(const TemplateValue& from, Record<T>& into) {
    for (size_t i = 0; i < from.Count(); ++i) {
        into.Members.emplace_back(from.Key(i).Text(), T());
        ReadValue(from[i], into.Members.back().second);
    }
}

struct ParsedParameter {
    ParameterType Type = ParameterType::Bool;
    float InitialValue = 0;
};
// The kind of JSON value decides the type: "trigger" gives a trigger, 1 gives a number that starts
// at 1, and false gives a Bool that starts at 0. The initial value of a trigger stays 0.
void ReadValue(const TemplateValue& from, ParsedParameter& into) {
    if (from.IsText() && from.Text() == "trigger")
        into.Type = ParameterType::Trigger;
    else if (from.IsNumber())
        into = {ParameterType::Number, float(from.Number())};
    else
        into.InitialValue = from.Bool();
}

struct ParsedArgument {
    double Number = 0;
    std::string Text;
};
// Sets only one of the two members. For "left", Number stays 0; for 3, Text stays empty.
void ReadValue(const TemplateValue& from, ParsedArgument& into) {
    if (from.IsText())
        into.Text = from.Text();
    else
        into.Number = from.Number();
}

struct ParsedEvent {
    float At = 0;  // seconds
    std::string Call;
    ParsedArgument With;
    TEMPLATE_FIELDS(At, Call, With)
};

struct ParsedTransition {
    std::optional<TemplateValue> InFile;  // for error messages
    std::string To, When;
    float After = 0, Blend = 0;
    TEMPLATE_FIELDS(To, When, After, Blend)
};
// A plain text is short for a transition with only a target. When and After then keep their
// defaults, which FillState reads as "at the end of the clip" and AddLayer, for "fromAny", as
// "needs a trigger".
void ReadValue(const TemplateValue& from, ParsedTransition& into) {
    into.InFile = from;
    if (from.IsText())
        into.To = from.Text();
    else
        ReadFields(from, into);
}

// Checks the class by a cast of its default instance, so a component of another kind is refused
// here and not when an animator adds it.
const ComponentType* FindStateBehaviour(const TemplateValue& name) {
    const ComponentType* type = ComponentType::Find(name.Text());
    const bool isStateBehaviour = type && dynamic_cast<StateBehaviour*>(&type->DefaultInstance());
    if (!isStateBehaviour) name.Fail("there is no state behaviour '" + std::string(name.Text()) + "'");
    return type;
}

// A separate type, so that the overload below reads it: the field names depend on the behaviour's
// class and can't be listed in TEMPLATE_FIELDS. It must not get members of its own, because
// FillState copies only the base part into the state.
struct ParsedBehaviour : Definition::Behaviour {};
void ReadValue(const TemplateValue& from, ParsedBehaviour& into) {
    for (size_t i = 0; i < from.Count(); ++i) {
        const std::string name(from.Key(i).Text());
        if (name == "type") {
            into.Type = FindStateBehaviour(from[i]);
            continue;
        }
        // Fields are looked up in the class, so "type" has to be written before them.
        if (!into.Type) from.Fail("a behaviour starts with its \"type\"");
        const ComponentType::Field* field = into.Type->FindField(name);
        if (!field) from.Key(i).Fail(std::string(into.Type->Name()) + " has no field '" + name + "'");
        // Begin with a copy of the field's default value, because the file may set only some parts of the
        // value.
        void* const defaultValue = field->AddressIn(into.Type->DefaultInstance());
        // The value's type is known only to the field's functions. Copies of the definition share
        // this value, because they copy just the pointer.
        std::shared_ptr<void> value = field->Functions->Copy(defaultValue);
        field->Functions->Read(from[i], value.get());
        into.Fields.emplace_back(field, std::move(value));
    }
}

struct ParsedState {
    std::optional<TemplateValue> InFile;  // for error messages
    std::string Clip;
    float Length = 0;
    bool Loop = false;
    std::vector<ParsedEvent> Events;
    float Speed = 1;
    std::string SpeedBy, TimeBy;
    std::vector<ParsedTransition> Next;
    std::vector<ParsedBehaviour> Behaviours;
    TEMPLATE_FIELDS(Clip, Length, Loop, Events, Speed, SpeedBy, TimeBy, Next, Behaviours)
};
void ReadValue(const TemplateValue& from, ParsedState& into) {
    into.InFile = from;
    if (from.IsNumber())
        into.Length = float(from.Number());
    else
        ReadFields(from, into);
}

struct ParsedLayer {
    Record<ParsedState> States;
    std::vector<ParsedTransition> FromAny;
    TEMPLATE_FIELDS(States, FromAny)
};

struct ParsedDefinition {
    Record<ParsedParameter> Parameters;
    Record<ParsedState> States;
    std::vector<ParsedTransition> FromAny;
    Record<ParsedLayer> Layers;
    TEMPLATE_FIELDS(Parameters, States, FromAny, Layers)
};

// --- the definition, in which indices replace the names

// Returns the index of the element with this name, or None.
template <class Element>
size_t Find(const std::vector<Element>& list, std::string_view name) {
    // If a name occurs twice, the first element is found.
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i].Name == name) return i;
    return Definition::None;
}

// Splits "Running and Pace > 2" into its conditions.
std::vector<std::string> SplitConditions(const std::string& text) {
    constexpr std::string_view separator = " and ";
    std::vector<std::string> conditions;
    // With "Running and Pace > 2", which has 20 characters, the first separator is found at 7,
    // which gives "Running" and a new start of 12. No other is found, so the end is limited to 20,
    // which gives "Pace > 2"; the start becomes 25 and the loop ends. An empty text gives no
    // conditions.
    for (size_t start = 0; start < text.size();) {
        const size_t end = std::min(text.find(separator, start), text.size());
        conditions.push_back(text.substr(start, end - start));
        start = end + separator.size();
    }
    return conditions;
}

class DefinitionBuilder {
public:
    // Parameters come first, because the conditions of all layers refer to them. States outside
    // "layers" form a layer named "Base", which gets index 0 even if "layers" are listed too.
    DefinitionBuilder(const TemplateValue& from, const ParsedDefinition& parsed) {
        for (const auto& [name, parameter] : parsed.Parameters.Members)
            _result.Parameters.push_back({name, name, parameter.Type, parameter.InitialValue});
        const ParsedLayer onlyLayer{parsed.States, parsed.FromAny};
        if (!onlyLayer.States.Members.empty()) AddLayer("Base", onlyLayer);
        for (const auto& [name, layer] : parsed.Layers.Members) {
            // The first state of a layer is its initial one, so a layer can't do without states.
            if (layer.States.Members.empty()) from.Fail("layer '" + name + "' has no states");
            AddLayer(name, layer);
        }
    }
    Definition& Result() { return _result; }

private:
    // The references to the layer and its states stay valid, because the steps below only add to
    // the lists of clips and parameters once all states are in place. Clips and parameters belong
    // to the whole definition, so a state can also use a timed clip from an earlier layer.
    void AddLayer(const std::string& name, const ParsedLayer& parsed) {
        Definition::Layer& layer = _result.Layers.emplace_back();
        layer.Name = name;
        // First add everything that FillState and MakeTransition look up by name.
        for (const auto& [stateName, parsedState] : parsed.States.Members) {
            // These states have only their names so far, which is enough for a transition to a
            // state further down in the file.
            layer.States.push_back({.Name = stateName, .Key = stateName});
            AddClipOf(stateName, parsedState);
        }
        // Has to come before FillState, so that conditions in "next" can name these triggers as
        // well.
        AddUnlistedTriggers(parsed.FromAny);
        for (size_t i = 0; i < layer.States.size(); ++i)
            FillState(layer, layer.States[i], parsed.States.Members[i].second);
        for (const ParsedTransition& transition : parsed.FromAny) {
            // For the entry "Hit", the target's name itself is parsed as the condition, so the
            // transition needs the parameter "Hit".
            const bool needsTrigger = transition.When.empty();
            const std::string& conditions = needsTrigger ? transition.To : transition.When;
            layer.FromAny.push_back(MakeTransition(transition, layer, conditions));
        }
    }

    // A transition in "fromAny" without conditions needs a trigger with the name of its target state. Adds
    // each such trigger that the file doesn't list in "parameters".
    void AddUnlistedTriggers(const std::vector<ParsedTransition>& fromAny) {
        // A second transition to the same target finds the trigger that the first one added. A
        // parameter that the file lists under this name keeps its type.
        for (const ParsedTransition& transition : fromAny)
            if (transition.When.empty() && Find(_result.Parameters, transition.To) == None)
                _result.Parameters.push_back({transition.To, transition.To, ParameterType::Trigger});
    }

    static const std::string& ClipNameOf(const std::string& stateName, const ParsedState& parsed) {
        return parsed.Clip.empty() ? stateName : parsed.Clip;
    }

    // Adds the clip that a state describes. A state without a length plays the clip of another state, or a
    // still picture.
    void AddClipOf(const std::string& stateName, const ParsedState& parsed) {
        // Only a positive length reaches AddClip, which divides by it. Loops and events make no
        // sense without a length, so they are refused instead of ignored.
        if (parsed.Length > 0)
            AddClip(ClipNameOf(stateName, parsed), parsed);
        else if (parsed.Length < 0 || parsed.Loop || !parsed.Events.empty())
            parsed.InFile->Fail("state '" + stateName + "' needs a length");
    }

    void AddClip(const std::string& name, const ParsedState& parsed) {
        // Several states can play the same clip, but the others have to leave out its length, so
        // that there is one source for its length, loop and events.
        if (Find(_result.Clips, name) != None)
            parsed.InFile->Fail("only one state can set the length of clip '" + name + "'");
        Definition::Clip& clip = _result.Clips.emplace_back();
        clip = {name, name, parsed.Length, parsed.Loop};
        for (const ParsedEvent& event : parsed.Events) {
            if (!IsClipCall(event.Call)) parsed.InFile->Fail("no class has a clip call '" + event.Call + "'");
            if (event.At < 0 || event.At > parsed.Length)
                parsed.InFile->Fail("the clip is too short for its event '" + event.Call + "'");
            // Seconds become a fraction of the clip: an event at 0.2 in a clip of 0.7 seconds gets
            // about 0.29.
            clip.Events.push_back({event.At / parsed.Length, event.Call, event.With.Number, event.With.Text});
        }
        // Events at the same time stay in the order of the file.
        std::ranges::stable_sort(clip.Events, {}, &Definition::Event::At);
    }

    // Runs after all states and timed clips of the layer are added. The clip is set first, because
    // the check of "after" below needs it.
    void FillState(const Definition::Layer& layer, Definition::State& state, const ParsedState& parsed) {
        state.Clip = FindOrAddClip(ClipNameOf(state.Name, parsed));
        state.Speed = parsed.Speed;
        if (!parsed.SpeedBy.empty()) state.SpeedParameter = FindParameter(parsed.SpeedBy, *parsed.InFile);
        if (!parsed.TimeBy.empty()) state.TimeParameter = FindParameter(parsed.TimeBy, *parsed.InFile);
        state.Behaviours.assign(parsed.Behaviours.begin(), parsed.Behaviours.end());
        for (const ParsedTransition& next : parsed.Next) {
            Definition::Transition& transition =
                state.Next.emplace_back(MakeTransition(next, layer, next.When));
            // An "after" of 0 can't be told apart from a missing one, so both mean the end of the
            // clip here. With a condition, 0 stays and means that no part of the clip has to pass.
            const bool isAtEndOfClip = next.When.empty() && next.After == 0;
            if (isAtEndOfClip) transition.After = 1;
            // The time of a loop grows beyond 1, so 2.5 means halfway through the third round. A
            // clip that plays once ends at 1.
            if (transition.After > 1 && !_result.Clips[state.Clip].Loop)
                next.InFile->Fail("\"after\" can only be greater than 1 if the clip is a loop");
        }
    }

    // Returns an index and not a reference, because the list can grow again with the next state.
    size_t FindOrAddClip(const std::string& name) {
        const size_t index = Find(_result.Clips, name);
        if (index != None) return index;
        _result.Clips.push_back({name, name});  // a still picture, which has no length
        return _result.Clips.size() - 1;
    }

    // The conditions are passed separately, because a transition in "fromAny" without "when" uses
    // the name of its target instead.
    Definition::Transition MakeTransition(
        const ParsedTransition& parsed, const Definition::Layer& layer, const std::string& conditions) {
        Definition::Transition transition;
        transition.To = Find(layer.States, parsed.To);
        if (transition.To == None) parsed.InFile->Fail("there is no state '" + parsed.To + "'");
        transition.After = parsed.After;
        transition.Blend = parsed.Blend;
        for (const std::string& text : SplitConditions(conditions)) {
            const Definition::Condition condition = ReadCondition(text, *parsed.InFile);
            transition.HasTrigger |= _result.Parameters[condition.Parameter].Type == ParameterType::Trigger;
            transition.When.push_back(condition);
        }
        return transition;
    }

    // Parses a condition such as "Running", "not Running" or "Pace > 2".
    Definition::Condition ReadCondition(const std::string& text, const TemplateValue& inFile) const {
        // Words are separated by spaces, so "Pace > 2" is read as a name, a sign and a number,
        // whereas "Pace>2" would be looked up as one name.
        std::istringstream words(text);
        std::string name;
        words >> name;
        const bool isNegated = name == "not";
        if (isNegated) words >> name;

        Definition::Condition condition;
        condition.Parameter = FindParameter(name, inFile);
        if (_result.Parameters[condition.Parameter].Type == ParameterType::Number) {
            std::string sign;
            words >> sign >> condition.ComparedTo;
            const std::optional<Operator> comparison = ComparisonFromSign(sign);
            // The stream has failed if the sign or the number is missing or the number can't be
            // read. "not" is refused for numbers, since each sign has its own meaning.
            if (!words || isNegated || !comparison)
                inFile.Fail("'" + text + "' should compare its number: =, !=, > or <");
            condition.Test = *comparison;
        } else {
            condition.Test = isNegated ? Operator::IsFalse : Operator::IsTrue;
        }
        std::string unexpected;
        // Finds leftovers such as the ">" in "Running > 2", where Running isn't a number and its
        // name alone is the condition.
        if (words >> unexpected)
            inFile.Fail("unexpected '" + unexpected + "' in '" + text + "'; join conditions by 'and'");
        return condition;
    }

    static std::optional<Operator> ComparisonFromSign(std::string_view sign) {
        if (sign == "=") return Operator::Equals;
        if (sign == "!=") return Operator::Differs;
        if (sign == ">") return Operator::IsAbove;
        if (sign == "<") return Operator::IsBelow;
        return {};
    }

    // Reports a missing name at the given place in the file, which is the state for "speedBy" and
    // "timeBy" and the transition for a condition.
    size_t FindParameter(const std::string& name, const TemplateValue& inFile) const {
        const size_t index = Find(_result.Parameters, name);
        if (index == None) inFile.Fail("there is no parameter '" + name + "'");
        return index;
    }

    static constexpr size_t None = Definition::None;
    Definition _result;
};

Definition Read(const TemplateValue& from) {
    ParsedDefinition parsed;
    ReadValue(from, parsed);
    // The builder lives until the end of this statement, so its result is moved out before it is
    // destroyed.
    return std::move(DefinitionBuilder(from, parsed).Result());
}

}  // namespace

// Compares keys, not names. A still picture also returns 0, so 0 doesn't prove that the clip is
// missing.
float AnimatorDefinition::ClipLength(AnimatorKey key) const {
    const auto clip = std::ranges::find(Clips, key, &Clip::Key);
    return clip == Clips.end() ? 0 : clip->Length;
}

AnimatorDefinition AnimatorDefinition::FromFile(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) { return Read(from); });
}

// The explicit template argument selects the general template for assets; without it, the call
// would choose this overload again and never end. A definition written in place becomes a new
// object with each read.
void ReadValue(const TemplateValue& from, Asset<AnimatorDefinition>& into) {
    if (from.IsText())
        Orvanta::ReadValue<AnimatorDefinition>(from, into);  // loads the file with this key
    else
        into = std::make_shared<const AnimatorDefinition>(Read(from));
}

}  // namespace Orvanta
