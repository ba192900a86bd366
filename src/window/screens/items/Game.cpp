/*
 * Registers the item types for QML and passes calls by name from QML to C++ callbacks. A call
 * starts at the item that owns the attached object and climbs the item tree. If no element on the
 * way has an entry for the name, nothing happens.
 */
#include "screens/items/Game.h"

#include "screens/Words.h"
#include "screens/items/ChoiceArea.h"
#include "screens/items/Element.h"
#include "screens/items/InputArea.h"
#include "screens/items/MenuArea.h"
#include "screens/items/ScrollBarArea.h"
#include "screens/items/SliderArea.h"
#include "screens/items/ToggleArea.h"

namespace Orvanta {

void Game::call(const QString& name) {
    const Element* element = Element::ClosestTo(qobject_cast<QQuickItem*>(parent()));
    while (element) {
        const auto callbacks = element->Calls.find(name.toStdString());
        // The first entry found ends the search, so elements further out with the same name aren't
        // called.
        if (callbacks != element->Calls.end()) return callbacks->second.Call();
        // Continues from the parent item, since the element's own item would lead to the same
        // element again.
        element = Element::ClosestTo(element->Item()->parentItem());
    }
}

// Runs when the QGuiApplication is created.
static void RegisterItems() {
    constexpr const char* module = "Orvanta";
    RegisterWords();
    qmlRegisterUncreatableType<Game>(module, 1, 0, "Game", "It is attached to items: Game.components");
    qmlRegisterType<TouchArea>(module, 1, 0, "TouchArea");
    qmlRegisterType<ButtonArea>(module, 1, 0, "ButtonArea");
    qmlRegisterType<ToggleArea>(module, 1, 0, "ToggleArea");
    qmlRegisterType<ToggleSet>(module, 1, 0, "ToggleSet");
    qmlRegisterType<SliderArea>(module, 1, 0, "SliderArea");
    qmlRegisterType<ScrollArea>(module, 1, 0, "ScrollArea");
    qmlRegisterType<ScrollBarArea>(module, 1, 0, "ScrollBarArea");
    qmlRegisterType<InputArea>(module, 1, 0, "InputArea");
    qmlRegisterType<ChoiceArea>(module, 1, 0, "ChoiceArea");
    qmlRegisterType<MenuArea>(module, 1, 0, "MenuArea");
}
Q_COREAPP_STARTUP_FUNCTION(RegisterItems)

}  // namespace Orvanta
