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

// --- the structure of the file

// Named values in the order of the file.
template <class T>
struct Record {
    std::vector<std::pair<std::string, T>> Members;
};
template <class T>
void ReadValue(const TemplateValue& from, Record<T>& into) {
    for (size_t i = 0; i < from.Count(); ++i) {
        into.Members.emplace_back(from.Key(i).Text(), T());
        ReadValue(from[i], into.Members.back().second);
    }
}

struct ParameterText {
    ParameterType Type = ParameterType::Bool;
    float InitialValue = 0;
};
void ReadValue(const TemplateValue& from, ParameterText& into) {
    if (from.IsText() && from.Text() == "trigger")
        into.Type = ParameterType::Trigger;
    else if (from.IsNumber())
        into = {ParameterType::Number, float(from.Number())};
    else
        into.InitialValue = from.Bool();
}

struct ArgumentText {
    double Number = 0;
    std::string Text;
};
void ReadValue(const TemplateValue& from, ArgumentText& into) {
    if (from.IsText())
        into.Text = from.Text();
    else
        into.Number = from.Number();
}

struct EventText {
    float At = 0;  // seconds
    std::string Call;
    ArgumentText With;
    TEMPLATE_FIELDS(At, Call, With)
};

struct TransitionText {
    std::optional<TemplateValue> Place;
    std::string To, When;
    float After = 0, Blend = 0;
    TEMPLATE_FIELDS(To, When, After, Blend)
};
void ReadValue(const TemplateValue& from, TransitionText& into) {
    into.Place = from;
    if (from.IsText())
        into.To = from.Text();
    else
        Orvanta::ReadValue<TransitionText>(from, into);
}

struct BehaviourText : Definition::Behaviour {};
void ReadValue(const TemplateValue& from, BehaviourText& into) {
    for (size_t i = 0; i < from.Count(); ++i) {
        const std::string name(from.Key(i).Text());
        if (name == "type") {
            into.Type = ComponentType::Find(from[i].Text());
            if (!into.Type || !dynamic_cast<StateBehaviour*>(&into.Type->Example()))
                from[i].Fail("there is no state behaviour '" + std::string(from[i].Text()) + "'");
            continue;
        }
        if (!into.Type) from.Fail("a behaviour starts with its \"type\"");
        const ComponentType::Field* field = into.Type->FindField(name);
        if (!field) from.Key(i).Fail(std::string(into.Type->Name()) + " has no field '" + name + "'");
        std::shared_ptr<void> value = field->Kind->Copy(field->In(into.Type->Example()));
        field->Kind->Read(from[i], value.get());
        into.Fields.emplace_back(field, std::move(value));
    }
}

struct StateText {
    std::optional<TemplateValue> Place;
    std::string Clip;
    float Length = 0;
    bool Loop = false;
    std::vector<EventText> Events;
    float Speed = 1;
    std::string SpeedBy, TimeBy;
    std::vector<TransitionText> Next;
    std::vector<BehaviourText> Behaviours;
    TEMPLATE_FIELDS(Clip, Length, Loop, Events, Speed, SpeedBy, TimeBy, Next, Behaviours)
};
void ReadValue(const TemplateValue& from, StateText& into) {
    into.Place = from;
    if (from.IsNumber())
        into.Length = float(from.Number());
    else
        Orvanta::ReadValue<StateText>(from, into);
}

struct LayerText {
    Record<StateText> States;
    std::vector<TransitionText> FromAny;
    TEMPLATE_FIELDS(States, FromAny)
};

struct DefinitionText {
    Record<ParameterText> Parameters;
    Record<StateText> States;
    std::vector<TransitionText> FromAny;
    Record<LayerText> Layers;
    TEMPLATE_FIELDS(Parameters, States, FromAny, Layers)
};

// --- the definition, in which indices replace the names

template <class Named>
size_t Find(const std::vector<Named>& list, std::string_view name) {
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i].Name == name) return i;
    return Definition::None;
}

class DefinitionBuilder {
public:
    DefinitionBuilder(const TemplateValue& from, const DefinitionText& text) {
        for (const auto& [name, parameter] : text.Parameters.Members)
            _result.Parameters.push_back({name, name, parameter.Type, parameter.InitialValue});
        if (!text.States.Members.empty()) AddLayer("Base", text.States, text.FromAny);
        for (const auto& [name, layer] : text.Layers.Members) {
            if (layer.States.Members.empty()) from.Fail("layer '" + name + "' has no states");
            AddLayer(name, layer.States, layer.FromAny);
        }
    }
    Definition& Result() { return _result; }

private:
    void AddLayer(const std::string& name, const Record<StateText>& states,
        const std::vector<TransitionText>& fromAny) {
        Definition::Layer& layer = _result.Layers.emplace_back();
        layer.Name = name;
        for (const auto& [state, text] : states.Members) {
            layer.States.push_back({state, state});
            if (text.Length > 0)
                AddClip(ClipNameOf(state, text), text);
            else if (text.Length < 0 || text.Loop || !text.Events.empty())
                text.Place->Fail("state '" + state + "' needs a length");
        }
        // A transition in "fromAny" without conditions needs a trigger with the name of its state. Add the
        // trigger if the file doesn't list it.
        for (const TransitionText& text : fromAny)
            if (text.When.empty() && Find(_result.Parameters, text.To) == None)
                _result.Parameters.push_back({text.To, text.To, ParameterType::Trigger});
        for (size_t i = 0; i < layer.States.size(); ++i)
            FillState(layer, layer.States[i], states.Members[i].second);
        for (const TransitionText& text : fromAny)
            layer.FromAny.push_back(MakeTransition(text, layer, text.When.empty() ? text.To : text.When));
    }

    static const std::string& ClipNameOf(const std::string& state, const StateText& text) {
        return text.Clip.empty() ? state : text.Clip;
    }

    void AddClip(const std::string& name, const StateText& text) {
        if (Find(_result.Clips, name) != None)
            text.Place->Fail("only one state can set the length of clip '" + name + "'");
        Definition::Clip& clip = _result.Clips.emplace_back();
        clip = {name, name, text.Length, text.Loop};
        for (const EventText& event : text.Events) {
            if (!IsClipCall(event.Call)) text.Place->Fail("no class has a clip call '" + event.Call + "'");
            if (event.At < 0 || event.At > text.Length)
                text.Place->Fail("the clip is too short for its event '" + event.Call + "'");
            clip.Events.push_back({event.At / text.Length, event.Call, event.With.Number, event.With.Text});
        }
        std::stable_sort(
            clip.Events.begin(), clip.Events.end(), [](const auto& a, const auto& b) { return a.At < b.At; });
    }

    void FillState(const Definition::Layer& layer, Definition::State& state, const StateText& text) {
        const std::string& clipName = ClipNameOf(state.Name, text);
        state.Clip = Find(_result.Clips, clipName);
        if (state.Clip == None) {
            state.Clip = _result.Clips.size();
            _result.Clips.push_back({clipName, clipName});  // a still picture, which has no length
        }
        state.Speed = text.Speed;
        if (!text.SpeedBy.empty()) state.SpeedBy = FindParameter(text.SpeedBy, *text.Place);
        if (!text.TimeBy.empty()) state.TimeBy = FindParameter(text.TimeBy, *text.Place);
        state.Behaviours.assign(text.Behaviours.begin(), text.Behaviours.end());
        for (const TransitionText& next : text.Next) {
            Definition::Transition& transition =
                state.Next.emplace_back(MakeTransition(next, layer, next.When));
            const bool isAtEndOfClip = next.When.empty() && next.After == 0;
            if (isAtEndOfClip) transition.After = 1;
            if (transition.After > 1 && !_result.Clips[state.Clip].Loop)
                next.Place->Fail("\"after\" can only be greater than 1 if the clip is a loop");
        }
    }

    Definition::Transition MakeTransition(
        const TransitionText& text, const Definition::Layer& layer, const std::string& when) {
        Definition::Transition transition;
        transition.To = Find(layer.States, text.To);
        if (transition.To == None) text.Place->Fail("there is no state '" + text.To + "'");
        transition.After = text.After;
        transition.Blend = text.Blend;
        constexpr std::string_view And = " and ";
        for (size_t start = 0, end = 0; start < when.size(); start = end + And.size()) {
            end = std::min(when.find(And, start), when.size());
            const auto condition = ReadCondition(when.substr(start, end - start), *text.Place);
            transition.HasTrigger |= _result.Parameters[condition.Parameter].Type == ParameterType::Trigger;
            transition.When.push_back(condition);
        }
        return transition;
    }

    // Parses a condition such as "Running", "not Running" or "Pace > 2".
    Definition::Condition ReadCondition(const std::string& text, const TemplateValue& place) const {
        std::istringstream words(text);
        std::string name, sign, unexpected;
        Definition::Condition condition;
        words >> name;
        const bool isNegated = name == "not";
        if (isNegated) {
            condition.Test = Operator::IsFalse;
            words >> name;
        }
        condition.Parameter = FindParameter(name, place);
        if (_result.Parameters[condition.Parameter].Type == ParameterType::Number) {
            constexpr std::pair<std::string_view, Operator> operators[] = {{"=", Operator::Equals},
                {"!=", Operator::Differs}, {">", Operator::IsAbove}, {"<", Operator::IsBelow}};
            words >> sign >> condition.ComparedTo;
            const auto known = std::find_if(std::begin(operators), std::end(operators),
                [&sign](const auto& each) { return each.first == sign; });
            if (!words || isNegated || known == std::end(operators))
                place.Fail("'" + text + "' should compare its number: =, !=, > or <");
            condition.Test = known->second;
        }
        if (words >> unexpected)
            place.Fail("unexpected '" + unexpected + "' in '" + text + "'; join conditions by 'and'");
        return condition;
    }

    size_t FindParameter(const std::string& name, const TemplateValue& place) const {
        const size_t found = Find(_result.Parameters, name);
        if (found == None) place.Fail("there is no parameter '" + name + "'");
        return found;
    }

    static constexpr size_t None = Definition::None;
    Definition _result;
};

Definition Read(const TemplateValue& from) {
    DefinitionText text;
    ReadValue(from, text);
    return std::move(DefinitionBuilder(from, text).Result());
}

}  // namespace

float AnimatorDefinition::ClipLength(AnimatorKey clip) const {
    for (const Clip& each : Clips)
        if (each.Key == clip) return each.Length;
    return 0;
}

AnimatorDefinition AnimatorDefinition::FromFile(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) { return Read(from); });
}

void ReadValue(const TemplateValue& from, Asset<AnimatorDefinition>& into) {
    if (from.IsText())
        Orvanta::ReadValue<AnimatorDefinition>(from, into);
    else
        into = std::make_shared<const AnimatorDefinition>(Read(from));
}

}  // namespace Orvanta
