/*
 * Checks that a component class registered by name can be found and created, and that its type
 * lists the fields of the whole class hierarchy and gives access to their values.
 */
#include "objects/templates/ComponentType.h"

#include <gtest/gtest.h>

#include <map>

#include "network/NetworkBehaviour.h"

namespace Orvanta {
namespace {

struct Toss {
    int Times = 1;
    float Force = 2;
    TEMPLATE_FIELDS(Times, Force)
};
static_assert(sizeof(Toss) == sizeof(int) + sizeof(float), "listing fields costs nothing");
static_assert(std::is_trivially_copyable_v<Toss>);

class Crown : public NetworkBehaviour {
public:
    Replicated<PlayerRef> Owner{this, "Owner"};
    Replicated<Milli> Score{this, "Score"};

private:
    char _jewels = 3;
    Toss _toss;
    std::map<std::string, Toss> _tosses;
    TEMPLATE_FIELDS(_jewels, _toss, _tosses)
};

class HeavyCrown final : public Crown {
    bool _isGold = true;
    float _weight = 4;

public:
    TEMPLATE_FIELDS(_isGold, _weight)
};
REGISTER_COMPONENT(HeavyCrown)

TEST(ComponentTypes, KnowAllFieldsWithThoseOfTheirBases) {
    const ComponentType* type = ComponentType::Find("HeavyCrown");
    ASSERT_TRUE(type);
    std::vector<std::string> names;
    for (const ComponentType::Field& field : type->Fields()) names.push_back(field.Name);
    // The fields of the base come first. Names lose their leading underscore and begin in lower
    // case: _jewels becomes "jewels", Score becomes "score". Owner, a replicated PlayerRef, is not
    // listed.
    EXPECT_EQ(names, (std::vector<std::string>{"score", "jewels", "toss", "tosses", "isGold", "weight"}));

    HeavyCrown& crown = static_cast<HeavyCrown&>(type->Make());
    const ComponentType::Field& weight = *type->FindField("weight");
    // AddressIn returns an untyped address, so the cast must name the field's exact type.
    EXPECT_EQ(*static_cast<float*>(weight.AddressIn(crown)), 4);
    delete &crown;
}

}  // namespace
}  // namespace Orvanta
