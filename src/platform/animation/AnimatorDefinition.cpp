#include "animation/AnimatorDefinition.h"

#include <sstream>

#include "animation/ClipCall.h"
#include "animation/StateBehaviour.h"
#include "objects/templates/RecordFile.h"

namespace Orvanta {

namespace {

using Definition = AnimatorDefinition;
using Kind = Definition::Kind;
using Test = Definition::Condition::Test;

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
    Kind Holds = Kind::Bool;
    float Start = 0;
};
void ReadValue(const TemplateValue& from, ParameterText& into) {
    if (from.IsText() && from.Text() == "trigger")
        into.Holds = Kind::Trigger;
    else if (from.IsNumber())
        into = {Kind::Number, float(from.Number())};
    else
        into.Start = from.Bool();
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

class Maker {
public:
    Maker(const TemplateValue& from, const DefinitionText& text) {
        for (const auto& [name, parameter] : text.Parameters.Members)
            _made.Parameters.push_back({name, name, parameter.Holds, parameter.Start});
        if (!text.States.Members.empty()) AddLayer("Base", text.States, text.FromAny);
        for (const auto& [name, layer] : text.Layers.Members) {
            if (layer.States.Members.empty()) from.Fail("layer '" + name + "' has no states");
            AddLayer(name, layer.States, layer.FromAny);
        }
    }
    Definition& Made() { return _made; }

private:
    void AddLayer(const std::string& name, const Record<StateText>& states,
        const std::vector<TransitionText>& fromAny) {
        Definition::Layer& layer = _made.Layers.emplace_back();
        layer.Name = name;
        for (const auto& [state, text] : states.Members) {
            layer.States.push_back({state, state});
            if (text.Length > 0)
                AddClip(ClipOf(state, text), text);
            else if (text.Length < 0 || text.Loop || !text.Events.empty())
                text.Place->Fail("state '" + state + "' needs a length");
        }
        // A transition in "fromAny" without conditions needs a trigger with the name of its state. Add the
        // trigger if the file doesn't list it.
        for (const TransitionText& text : fromAny)
            if (text.When.empty() && Find(_made.Parameters, text.To) == None)
                _made.Parameters.push_back({text.To, text.To, Kind::Trigger});
        for (size_t i = 0; i < layer.States.size(); ++i)
            Fill(layer, layer.States[i], states.Members[i].second);
        for (const TransitionText& text : fromAny)
            layer.FromAny.push_back(Make(text, layer, text.When.empty() ? text.To : text.When));
    }

    static const std::string& ClipOf(const std::string& state, const StateText& text) {
        return text.Clip.empty() ? state : text.Clip;
    }

    void AddClip(const std::string& name, const StateText& text) {
        if (Find(_made.Clips, name) != None)
            text.Place->Fail("another state gives the length of clip '" + name + "'");
        Definition::Clip& clip = _made.Clips.emplace_back();
        clip = {name, name, text.Length, text.Loop};
        for (const EventText& event : text.Events) {
            if (!IsClipCall(event.Call)) text.Place->Fail("no class has a clip call '" + event.Call + "'");
            if (event.At < 0 || event.At > text.Length)
                text.Place->Fail("its clip never gets to " + event.Call);
            clip.Events.push_back({event.At / text.Length, event.Call, event.With.Number, event.With.Text});
        }
        std::stable_sort(
            clip.Events.begin(), clip.Events.end(), [](const auto& a, const auto& b) { return a.At < b.At; });
    }

    void Fill(const Definition::Layer& layer, Definition::State& state, const StateText& text) {
        state.Clip = Find(_made.Clips, ClipOf(state.Name, text));
        if (state.Clip == None) {
            state.Clip = _made.Clips.size();
            _made.Clips.push_back({ClipOf(state.Name, text), ClipOf(state.Name, text)});  // without a length
        }
        state.Speed = text.Speed;
        if (!text.SpeedBy.empty()) state.SpeedBy = FindParameter(text.SpeedBy, *text.Place);
        if (!text.TimeBy.empty()) state.TimeBy = FindParameter(text.TimeBy, *text.Place);
        state.Behaviours.assign(text.Behaviours.begin(), text.Behaviours.end());
        for (const TransitionText& next : text.Next) {
            state.Next.push_back(Make(next, layer, next.When));
            if (next.When.empty() && next.After == 0) state.Next.back().After = 1;
            if (state.Next.back().After > 1 && !_made.Clips[state.Clip].Loop)
                next.Place->Fail("the clip isn't a loop, it ends at 1");
        }
    }

    Definition::Transition Make(
        const TransitionText& text, const Definition::Layer& layer, const std::string& when) {
        Definition::Transition made;
        made.To = Find(layer.States, text.To);
        if (made.To == None) text.Place->Fail("there is no state '" + text.To + "'");
        made.After = text.After;
        made.Blend = text.Blend;
        constexpr std::string_view And = " and ";
        for (size_t from = 0, to = 0; from < when.size(); from = to + And.size()) {
            to = std::min(when.find(And, from), when.size());
            made.When.push_back(ReadCondition(when.substr(from, to - from), *text.Place));
            made.Triggered |= _made.Parameters[made.When.back().Parameter].Holds == Kind::Trigger;
        }
        return made;
    }

    // Parses a condition such as "Running", "not Running" or "Pace > 2".
    Definition::Condition ReadCondition(const std::string& text, const TemplateValue& place) const {
        std::istringstream words(text);
        std::string name, sign, more;
        Definition::Condition made;
        words >> name;
        if (name == "not") {
            made.Is = Test::False;
            words >> name;
        }
        made.Parameter = FindParameter(name, place);
        if (_made.Parameters[made.Parameter].Holds == Kind::Number) {
            constexpr std::pair<std::string_view, Test> signs[] = {
                {"=", Test::Equal}, {"!=", Test::Different}, {">", Test::Above}, {"<", Test::Below}};
            words >> sign >> made.Than;
            const auto known = std::find_if(
                std::begin(signs), std::end(signs), [&sign](const auto& each) { return each.first == sign; });
            if (!words || made.Is == Test::False || known == std::end(signs))
                place.Fail("'" + text + "' should compare its number: =, !=, > or <");
            made.Is = known->second;
        }
        if (words >> more)
            place.Fail("'" + text + "' goes on after its end; several conditions are joined by 'and'");
        return made;
    }

    size_t FindParameter(const std::string& name, const TemplateValue& place) const {
        const size_t found = Find(_made.Parameters, name);
        if (found == None) place.Fail("there is no parameter '" + name + "'");
        return found;
    }

    static constexpr size_t None = Definition::None;
    Definition _made;
};

Definition Read(const TemplateValue& from) {
    DefinitionText text;
    ReadValue(from, text);
    return std::move(Maker(from, text).Made());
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
