/*
 * Checks how templates in JSON files become objects. The fixture writes each text into a fresh
 * folder that Assets() searches, loads it by its key and creates copies. Turret has fields of many
 * types, so that the tests can follow values, references and included templates from the text to
 * the finished component. Faulty texts must fail while loading, with a message that gives file,
 * line and place.
 */
#include "objects/templates/Template.h"

#include <gtest/gtest.h>

#include <map>

#include "assets/Assets.h"
#include "core/Color.h"
#include "core/Files.h"
#include "network/NetworkBehaviour.h"
#include "objects/CallbackRecorder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

enum class Mood { Calm, Angry };

// The fields appear in JSON as "speed" and "count". One that is left out keeps the default given
// here.
struct Shot {
    float Speed = 5;
    int Count = 1;
    TEMPLATE_FIELDS(Speed, Count)
};

class Turret : public NetworkBehaviour {
public:
    // Replicated values are absent from TEMPLATE_FIELDS, yet a template can set them: the name
    // passed here appears in JSON with a small first letter, "ignoreNpc". The template sets their
    // initial value.
    Replicated<bool> IgnoreNpc{this, "IgnoreNpc"};
    Replicated<Milli> Range{this, "Range"};

    bool isCreated = false;
    float _reload = 0.5f;
    uint8_t _barrels = 1;
    int64_t _price = 0;
    std::string _title = "Turret";
    Mood _mood = Mood::Calm;
    Vector3 _muzzle{0, 0, 7};
    Quaternion _tilt;
    Color _color;
    LayerMask _targets;
    // Starts with two shots, so a list of one in the JSON shows that lists are replaced and not
    // appended to.
    std::vector<Shot> _shots{{}, {}};
    std::map<Mood, Shot> _shotsByMood;
    Ref<GameObject> _barrel;
    Ref<CallbackRecorder> _recorder;
    std::vector<Ref<Component>> _parts;
    Asset<Template> _bullet;
    // The JSON names leave out the underscore: _reload is set by "reload".
    TEMPLATE_FIELDS(_reload, _barrels, _price, _title, _mood, _muzzle, _tilt, _color, _targets, _shots,
        _shotsByMood, _barrel, _recorder, _parts, _bullet)

    void OnCreated() override { isCreated = true; }
};

// Declares no fields of its own, which shows that a derived component takes those of its base.
class BigTurret final : public Turret {};

REGISTER_COMPONENT(Turret)
REGISTER_COMPONENT(BigTurret)
REGISTER_COMPONENT(CallbackRecorder)

class Templates : public testing::Test, protected TestWorld {
protected:
    // The folder is declared further down, but members are initialized before this body runs.
    Templates() { Assets().AddFolder(folder); }

    // A key may contain slashes, such as "parts/gun", which then stand for subfolders.
    void Write(const std::string& key, const std::string& json) {
        ReplaceFile(folder + "/" + key + ".template.json", json);
    }
    // Every call uses a new key, starting with "test1", so that no text is looked up under the key
    // of an earlier one.
    Asset<Template> Read(const std::string& json) {
        const std::string key = "test" + std::to_string(++writtenTemplates);
        Write(key, json);
        return Assets().Load<Template>(key);
    }
    // Returns the message without the folder, which differs between runs. It looks for the last
    // slash before ".json:", so "/tmp/x/test1.template.json:2: A" becomes "test1.template.json:2:
    // A", and slashes later in the message do no harm. Without any slash, npos + 1 is 0 and the
    // whole text stays.
    std::string ErrorIn(const std::string& json) {
        try {
            Read(json);
        } catch (const std::exception& error) {
            const std::string_view text = error.what();
            return std::string(text.substr(text.find_last_of('/', text.find(".json:")) + 1));
        }
        return "none";
    }

    const std::string folder = FreshFolder();
    int writtenTemplates = 0;
};

TEST_F(Templates, SetEveryKindOfField) {
    const Asset<Template> turret = Read(R"({
        "name": "Turret", "tag": "Enemy", "layer": "Ground", "position": [1, 2], "rotation": [0, 90, 0],
        "scale": [2, 2], "components": [ { "type": "BigTurret",
            "ignoreNpc": true, "range": 2.5, "reload": 0.25, "barrels": 3, "title": "Big one", "mood": "Angry",
            "muzzle": [1, 0.5], "tilt": [0, 0, 90], "color": "#ff000080", "targets": ["Player", "Npc"],
            "shots": [ { "speed": 8 } ], "shotsByMood": { "Angry": { "count": 4 } } } ] })");
    const GameObject& copy = turret->Create();
    EXPECT_EQ(copy.Name(), "Turret(Clone)");
    EXPECT_EQ(copy.Tag(), "Enemy");
    EXPECT_EQ(copy.GetLayer(), Layer("Ground"));
    EXPECT_EQ(copy.Position(), Vector3(1, 2));
    // A turn of 90 degrees about the vertical axis makes the object face right.
    EXPECT_EQ(copy.Forward(), Vector3::Right());
    // The third number is missing in the file and keeps the default of a scale, 1, while that of
    // the position stays 0.
    EXPECT_EQ(copy.Scale(), Vector3(2, 2, 1));

    BigTurret& made = *copy.Get<BigTurret>();
    EXPECT_EQ(made.IgnoreNpc.InitialValue(), true);
    EXPECT_EQ(made.Range.InitialValue(), 2.5f);
    EXPECT_EQ(made._reload, 0.25f);
    EXPECT_EQ(made._barrels, 3);
    EXPECT_EQ(made._title, "Big one");
    EXPECT_EQ(made._mood, Mood::Angry);
    EXPECT_EQ(made._muzzle, Vector3(1, 0.5f, 7))
        << "coordinates that the file leaves out must keep their default";
    // Compared by angle, because the components of a quaternion are subject to rounding.
    EXPECT_NEAR(AngleBetween(made._tilt, Quaternion::FromEuler({0, 0, 90})), 0, 0.1);
    // The last two hex digits are the opacity: 80 is 128 of 255.
    EXPECT_EQ(made._color, (Color{1, 0, 0, 128 / 255.f}));
    EXPECT_EQ(made._targets.Bits, LayerMask({"Player", "Npc"}).Bits);
    ASSERT_EQ(made._shots.size(), 1u);
    EXPECT_EQ(made._shots[0].Speed, 8);
    EXPECT_EQ(made._shots[0].Count, 1);
    EXPECT_EQ(made._shotsByMood[Mood::Angry].Count, 4);
}

TEST_F(Templates, SetAllFieldsBeforeOnCreatedIsCalled) {
    // References are paths from the root of the template, where "." means the root itself. They
    // name objects even where the field holds a component, which is then looked up on that object.
    const Asset<Template> base = Read(R"({ "name": "Base", "components": [
        { "type": "Turret", "barrel": "Head/Barrel", "recorder": "Head", "parts": [".", "Head/Barrel"] } ],
        "children": [ { "name": "Head", "components": [ { "type": "CallbackRecorder" } ], "children": [
            { "name": "Barrel", "active": false, "components": [ { "type": "BigTurret" } ] } ] } ] })");
    bool isPrepared = false;
    GameObject& parent = GameObject::Create("parent");
    // The function passed to Create runs when all fields and references are set but no callback
    // has come, even though the parent is active. It is the place for changes that OnCreated must
    // already see.
    GameObject& copy = base->Create(&parent, [&](GameObject& object) {
        const Turret& turret = *object.GetInChildren<Turret>();
        isPrepared =
            !turret.isCreated && turret._barrel && turret._recorder && CallbackRecorder::Log->Entries.empty();
    });
    EXPECT_TRUE(isPrepared);
    EXPECT_EQ(copy.Parent(), &parent);
    EXPECT_EQ(CallbackRecorder::Log->Take(), (std::vector<std::string>{"Head created", "Head enabled"}));

    const Turret& turret = *copy.Get<Turret>();
    GameObject& barrel = *copy.Find("Head/Barrel");
    EXPECT_TRUE(turret.isCreated);
    EXPECT_EQ(turret._barrel, &barrel);
    EXPECT_EQ(turret._recorder, copy.Find("Head")->Get<CallbackRecorder>());
    EXPECT_EQ(turret._parts[0], &turret);
    EXPECT_EQ(turret._parts[1], barrel.Get<BigTurret>());
    EXPECT_NE(base->Create().Get<Turret>()->_barrel, &barrel) << "each copy must refer to its own parts";

    // Deactivating the copy at this point holds back OnCreated, which would be too late after
    // Create has returned.
    GameObject& hidden = base->Create(nullptr, [](GameObject& object) { object.SetActive(false); });
    EXPECT_FALSE(hidden.Get<Turret>()->isCreated);
    GameObject& placed = base->Create({3, 4}, Quaternion::FromEuler({0, 90, 0}), &parent);
    EXPECT_EQ(placed.Position(), Vector3(3, 4));
}

TEST_F(Templates, CanIncludeOthersWithChanges) {
    Write("parts/gun", R"({ "name": "Gun", "tag": "Metal", "components": [
        { "type": "Turret", "reload": 2, "barrels": 2, "barrel": "Tip", "shotsByMood": { "Calm": { "speed": 1 } } },
        { "type": "Turret", "reload": 3 } ],
        "children": [ { "name": "Tip", "children": [ { "name": "Light" } ] } ] })");
    // Components given beside "template" are matched with the included ones by type and order: the
    // first Turret entry changes the first Turret, the second the second. The CallbackRecorder has
    // no counterpart and is added. "changes" reaches objects inside the included template by path,
    // and "children" adds new ones.
    const Asset<Template> tank = Read(R"({ "name": "Tank", "children": [
        { "template": "parts/gun" },
        { "template": "parts/gun", "name": "Second", "position": [0, 1], "components": [
              { "type": "Turret", "reload": 5 }, { "type": "Turret", "barrel": "Gun" },
              { "type": "CallbackRecorder" } ],
          "changes": { "Tip/Light": { "active": false } }, "children": [ { "name": "Flag" } ] } ] })");
    GameObject& copy = tank->Create();
    GameObject& first = *copy.Find("Gun");
    GameObject& second = *copy.Find("Second");
    // The first gun is included without changes, so it shows that those made to the second do not
    // leak into the shared template.
    EXPECT_EQ(first.Get<Turret>()->_reload, 2);
    EXPECT_EQ(first.Get<Turret>()->_barrel, first.Find("Tip"));
    EXPECT_TRUE(first.Find("Tip/Light")->Active());

    const std::vector<Turret*> turrets = second.GetAll<Turret>();
    ASSERT_EQ(turrets.size(), 2u);
    EXPECT_EQ(turrets[0]->_reload, 5);
    // Only "reload" was given for this component, so the other fields keep the values of the
    // included template.
    EXPECT_EQ(turrets[0]->_barrels, 2);
    EXPECT_EQ(turrets[0]->_barrel, second.Find("Tip")) << "the path must start at the included template";
    EXPECT_EQ(turrets[1]->_reload, 3);
    // "Gun" is the name of the first include, a child of the tank. From inside the second gun that
    // path would lead nowhere.
    EXPECT_EQ(turrets[1]->_barrel, &first) << "the path must start at the including template";
    EXPECT_TRUE(second.Get<CallbackRecorder>());
    EXPECT_TRUE(second.Find("Flag"));
    EXPECT_EQ(second.Tag(), "Metal");
    EXPECT_FALSE(second.Find("Tip/Light")->Active());
}

TEST_F(Templates, CanReferToOthersButNotInACircle) {
    Write("bullets/round", R"({ "name": "Round" })");
    const Asset<Template> gun =
        Read(R"({ "name": "Gun", "components": [ { "type": "Turret", "bullet": "bullets/round" } ] })");
    EXPECT_EQ(gun->Create().Get<Turret>()->_bullet->Create().Name(), "Round(Clone)");

    // The circle mixes both kinds of dependency: the egg refers to the hen in a field, and the hen
    // includes the egg as a child.
    Write("egg", R"({ "name": "Egg", "components": [ { "type": "Turret", "bullet": "hen" } ] })");
    Write("hen", R"({ "name": "Hen", "children": [ { "template": "egg" } ] })");
    try {
        Assets().Load<Template>("egg");
        ADD_FAILURE() << "templates that refer to each other must be rejected";
    } catch (const std::runtime_error& error) {
        // The message must name the templates on the way round, which EXPECT_THROW could not
        // check.
        EXPECT_NE(std::string_view(error.what()).find("egg needs itself, by way of hen"), std::string::npos);
    }
}

TEST_F(Templates, ReportMistakesWithTheirLine) {
    const auto turret = [](const std::string& fields) {
        return "{ \"name\": \"Base\", \"children\": [\n  { \"name\": \"Head\", // \"one\"\n \"components\": "
               "[\n    "
               "{ \"type\": \"Turret\",\n      " +
               fields + " } ] } ] }";
    };
    const std::string component = "Base/Head, Turret";
    // The error is what follows the file name. The numbers lie just outside their types: 256 for a
    // uint8_t, which ends at 255, and 2^64 - 1 for an int64_t. In the reference cases the Turret
    // sits on "Head" itself, yet "Head" is found, because paths start at the root.
    const struct {
        std::string json, error;
    } cases[] = {
        {"{ \"name\": \"A\",\n \"tga\": 1 }",
            "2: A: 'tga' is none of: name, template, tag, layer, active, position, rotation, scale, "
            "components, "
            "children, changes"},
        {"{ \"name\": \"A\", \"components\": [\n { \"type\": \"Tank\" } ] }",
            "2: A: there is no component 'Tank'"},
        {"{ \"name\": \"A\", \"children\": [\n { \"tag\": \"B\" } ] }",
            "2: A: an object needs a \"name\" or a \"template\""},
        {"{ \"name\": \"A\", \"children\": [ { \"name\": \"B\" } ],\n \"changes\": { \"B\": { \"template\": "
         "\"C\" } } }",
            "2: A: \"changes\" can't replace an object by a template"},
        {"{ \"name\": \"A\",\n \"layer\": \"Grond\" }", "2: A: no layer 'Grond' among: Default, Ground,"},
        {turret("\"range\": 1,\n \"reload\": \"soon\""), "6: " + component + ".reload: expected a number"},
        {turret("\"barrels\": 256"), "5: " + component + ".barrels: expected 0 to 255"},
        {turret("\"price\": 18446744073709551615"),
            "5: " + component + ".price: expected -9223372036854775808 to 9223372036854775807"},
        {turret("\"barrels\": 1.5"), "5: " + component + ".barrels: expected a whole number"},
        {turret("\"mood\": \"Sad\""), "5: " + component + ".mood: 'Sad' is none of: Calm, Angry"},
        {turret("\"muzzle\": 3"), "5: " + component + ".muzzle: expected 3 numbers: [...]"},
        {turret("\"color\": \"red\""), "5: " + component + ".color: expected a colour like \"#ff8800\""},
        {turret("\"shots\": [ {},\n { \"sped\": 1 } ]"),
            "6: " + component + ".shots: 'sped' is none of: speed, count"},
        {turret("\"barrel\": \"Head/Barrel\""),
            "5: " + component + ".barrel: there is no object 'Head/Barrel'"},
        {turret("\"recorder\": \"Head\""), "5: " + component + ".recorder: 'Head' has no CallbackRecorder"},
        {turret("\"bullet\": \"bullets/none\""),
            "5: " + component + ".bullet: there is no Template 'bullets/none'"},
        {"{ \"name\": \"A\", \"children\": [\n { \"template\": \"parts/none\" } ] }",
            "2: A: there is no Template 'parts/none'"},
    };
    for (const auto& c : cases) {
        // The name must be worked out before ErrorIn is called, since that raises the counter:
        // with 0 templates written, the next is "test1".
        const std::string expected =
            "test" + std::to_string(writtenTemplates + 1) + ".template.json:" + c.error;
        // Only the start is compared, so an expected text may stop early, as the one that ends in
        // "Default, Ground," does.
        EXPECT_EQ(ErrorIn(c.json).substr(0, expected.size()), expected);
    }
    // The replicated values are listed before those of TEMPLATE_FIELDS.
    EXPECT_NE(
        ErrorIn(turret("\"speed\": 1")).find(component + ": 'speed' is none of: ignoreNpc, range, reload"),
        std::string::npos);
}

}  // namespace
}  // namespace Orvanta
