#include "controls/WindowEvents.h"

#include <gtest/gtest.h>

#include <QtGui/QGuiApplication>
#include <QtQml/QQmlComponent>
#include <QtQuick/QQuickItem>
#include <QtQuick/QQuickWindow>

#include "app/GameWindow.h"
#include "controls/InputAction.h"
#include "controls/InputSystem.h"
#include "core/Peer.h"

namespace Orvanta {
namespace {

class PlayerAtTheWindow : public testing::Test {
protected:
    struct Actions final : InputActionMap {
        Actions() : InputActionMap("Player") {}
        InputAction Restart{this, "Restart", {"<Keyboard>/r"}};
    };

    Peer peer;
    Peer::Scope scope{peer};
    GameWindow window;
    Actions actions;

    PlayerAtTheWindow() {
        PlayerInput().Open();
        actions.Enable();
        window.Quick().show();
        window.Quick().requestActivate();
        while (!window.Quick().isActive()) QCoreApplication::processEvents();
    }

    void Key(QEvent::Type type, int key) {
        QKeyEvent event(type, key, Qt::NoModifier, QString(QChar(key)).toLower());
        QCoreApplication::sendEvent(&window.Quick(), &event);
    }
    bool PressR() {
        Key(QEvent::KeyPress, Qt::Key_R);
        window.RunFrame(1.0 / 60);
        return actions.Restart.WasPressed();
    }
};

TEST_F(PlayerAtTheWindow, ActsWithTheNextFrameUnlessATextFieldTakesTheKey) {
    EXPECT_TRUE(PressR());
    Key(QEvent::KeyRelease, Qt::Key_R);

    QQmlComponent component(&window.Engine());
    component.setData("import QtQuick\nTextInput {}", {});
    const std::unique_ptr<QObject> object(component.create());
    auto* const field = qobject_cast<QQuickItem*>(object.get());
    ASSERT_TRUE(field) << component.errorString().toStdString();
    field->setParentItem(&window.Canvas());
    field->forceActiveFocus();
    EXPECT_FALSE(PressR());
    EXPECT_EQ(field->property("text").toString(), "r");
    Key(QEvent::KeyRelease, Qt::Key_R);

    field->setFocus(false);
    EXPECT_TRUE(PressR());
    field->forceActiveFocus();
    Key(QEvent::KeyRelease, Qt::Key_R);
    window.RunFrame(1.0 / 60);
    EXPECT_FALSE(actions.Restart.IsPressed()) << "the field got the keyboard while the key was down";
}

TEST_F(PlayerAtTheWindow, PointsInScreenPointsWithYUp) {
    window.Quick().resize(960, 540);
    QCoreApplication::processEvents();
    QMouseEvent event(QEvent::MouseButtonPress, QPointF(480, 135), QPointF(480, 135), Qt::LeftButton,
        Qt::LeftButton, Qt::NoModifier);
    QCoreApplication::sendEvent(&window.Quick(), &event);
    window.RunFrame(1.0 / 60);
    EXPECT_EQ(PlayerInput().Value("<Mouse>/position"), Vector2(960, 810));
    EXPECT_TRUE(PlayerInput().WasPressed("<Mouse>/leftButton"));
}

}  // namespace
}  // namespace Orvanta
