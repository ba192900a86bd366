#include "app/GameWindow.h"

#include <QtCore/QBuffer>
#include <QtCore/QElapsedTimer>
#include <QtCore/QTimer>
#include <QtGui/QGuiApplication>
#include <QtGui/QScreen>
#include <QtQml/QQmlProperty>
#include <QtQuick/QQuickGraphicsConfiguration>
#include <stdexcept>

#include "app/ContentFonts.h"
#include "app/Desktop.h"
#include "app/QmlFiles.h"
#include "app/StartQt.h"
#include "app/WindowEvents.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "loop/DesktopEvents.h"
#include "loop/Frame.h"
#include "loop/MainLoop.h"
#include "objects/Lifecycle.h"

namespace Orvanta {

namespace {

const PerGame<GameWindow*> windows;

constexpr double CanvasWidth = 1920, CanvasHeight = 1080;

}  // namespace

struct GameWindow::Parts final : QObject {
    explicit Parts(GameWindow& owner);

    void Beat();
    void FitAreas();
    QObject* MakeBars();
    bool eventFilter(QObject* /*window*/, QEvent* event) override;

    GameWindow& owner;
    GameInstance& instance = GameInstance::Current();
    QQmlEngine engine;
    QObject* look = engine.singletonInstance<QObject*>(qmlTypeId("Orvanta", 1, 0, "Look"));
    QQuickWindow window;
    QQuickItem picture{window.contentItem()};
    QQuickItem stageArea{&picture}, canvas{&picture};
    std::unique_ptr<QObject> bars;  // beside the picture; null until the window isn't 16:9
    QTimer nextFrame;
    QElapsedTimer sinceLastFrame;
    bool paused = false;
    bool quitting = false;
};

GameWindow::Parts::Parts(GameWindow& owner) : owner(owner) {
    window.setColor(Qt::black);
    picture.setTransformOrigin(QQuickItem::TopLeft);
    QQmlProperty::write(&picture, "layer.smooth", true);
    canvas.setSize({CanvasWidth, CanvasHeight});
    canvas.setTransformOrigin(QQuickItem::TopLeft);
    // Clipping hides items that slide in from outside while they are still over the side bars. It also saves
    // draw calls: Qt only batches items that aren't scaled within their clip, and the canvas is scaled.
    canvas.setClip(true);
    window.installEventFilter(this);
    connect(&window, &QWindow::widthChanged, this, &Parts::FitAreas);
    connect(&window, &QWindow::heightChanged, this, &Parts::FitAreas);
    connect(&window, &QWindow::screenChanged, this, &Parts::FitAreas);

    connect(&window, &QWindow::windowStateChanged, this, [this](Qt::WindowState state) {
        const bool minimised = state == Qt::WindowMinimized;
        const GameInstance::Scope scope(instance);
        if (std::exchange(paused, minimised) != minimised) Post(MinimiseEvent{minimised});
    });

    nextFrame.setTimerType(Qt::PreciseTimer);
    nextFrame.setSingleShot(true);
    connect(&nextFrame, &QTimer::timeout, this, &Parts::Beat);

    // The stage leaves its depth values in the window's buffer. With a depth test, the screens would be
    // hidden behind it.
    QQuickGraphicsConfiguration graphics;
    graphics.setDepthBufferFor2D(false);
    window.setGraphicsConfiguration(graphics);
}

// Renders at most 1920 x 1080 pixels and stretches them in a larger window, since more pixels would cost much
// time for little visible gain.
void GameWindow::Parts::FitAreas() {
    const double scale = std::min(window.width() / CanvasWidth, window.height() / CanvasHeight);
    const double dots = scale * window.effectiveDevicePixelRatio(), stretch = std::max(dots, 1.);
    look->setProperty("dots", dots / stretch);
    look->setProperty("stretched", stretch > 1);
    QQmlProperty::write(&picture, "layer.enabled", stretch > 1);

    const QSizeF size(CanvasWidth * scale, CanvasHeight * scale);
    const QPointF corner((window.width() - size.width()) / 2, (window.height() - size.height()) / 2);
    picture.setPosition(corner);
    picture.setSize(size / stretch);
    picture.setScale(stretch);
    stageArea.setSize(size / stretch);
    canvas.setScale(scale / stretch);
    const bool hasBars = corner.x() >= 1 || corner.y() >= 1;
    if (hasBars && !bars) bars.reset(MakeBars());
    if (bars) bars->setProperty("picture", QRectF(corner, size));
}

QObject* GameWindow::Parts::MakeBars() {
    QQmlComponent file(&engine, QUrl::fromLocalFile(QString::fromStdString(FindQmlFile("SideBars"))));
    return file.createWithInitialProperties({{"parent", QVariant::fromValue(window.contentItem())}});
}

void GameWindow::Parts::Beat() {
    constexpr int hiddenInterval = 16;
    // Milliseconds until the next frame if no picture reaches the screen, as in a window that is covered.
    constexpr int patience = 50;

    const GameInstance::Scope scope(instance);
    owner.RunFrame(double(sinceLastFrame.nsecsElapsed()) / 1e9);
    if (quitting || IsQuitRequested()) {
        Post(QuitEvent{});
        QCoreApplication::exit();
        return;
    }
    window.update();
    nextFrame.start(window.isExposed() ? patience : hiddenInterval);
}

bool GameWindow::Parts::eventFilter(QObject* /*window*/, QEvent* event) {
    const GameInstance::Scope scope(instance);
    switch (event->type()) {
        case QEvent::Close:
            quitting = true;
            break;
        case QEvent::FocusIn:
            Post(FocusEvent{true});
            break;
        case QEvent::FocusOut:
            Post(FocusEvent{false});
            break;
        default:
            break;
    }
    return false;
}

// Not every desktop shrinks a window that is larger than the display.
static QSize SizeForDisplay() {
    const QSize usual(1280, 720), room = QGuiApplication::primaryScreen()->availableSize();
    return usual.scaled(room.boundedTo(usual), Qt::KeepAspectRatio);
}

GameWindow::GameWindow(const WindowSettings& settings) {
    StartQt();
    UseContentFonts();
    _parts = std::make_unique<Parts>(*this);
    _parts->window.setTitle(QString::fromStdString(settings.Title));
    const QSize size = settings.Size ? QSize(settings.Size->x, settings.Size->y) : SizeForDisplay();
    constexpr QSize smallest(CanvasWidth / 3, CanvasHeight / 3);  // texts are unreadable in a smaller window
    _parts->window.setMinimumSize(size.boundedTo(smallest));
    _parts->window.resize(size);
    _parts->FitAreas();
    if (settings.FullScreen) SetFullScreen(true);
    *windows = this;
    Post(WindowOpenedEvent{});
}

GameWindow::~GameWindow() {
    Post(WindowClosesEvent{});
    ObjectLifecycle().DestroyMarked();  // objects that were never active release their items when freed
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    qDeleteAll(_parts->canvas.childItems());  // items without an object, such as the focus frame
    *windows = nullptr;
}

void GameWindow::Run() {
    QuitOnSignals();
    // Without a graphics card, nothing limits the render thread to the display's rate, and it would keep all
    // cores busy. This handler runs on that thread and makes it wait.
    if (!HasGraphicsCard())
        QObject::connect(
            &_parts->window, &QQuickWindow::frameSwapped, _parts.get(),
            [limiter = FrameLimiter()]() mutable { limiter.Wait(); }, Qt::DirectConnection);
    QObject::connect(
        &_parts->window, &QQuickWindow::frameSwapped, _parts.get(), &Parts::Beat, Qt::QueuedConnection);
    _parts->window.setVisible(true);
    _parts->sinceLastFrame.start();
    _parts->nextFrame.start(0);
    QCoreApplication::exec();
    // Blocks until the render thread has finished its picture, since the objects in it may be destroyed next.
    _parts->window.setVisible(false);
}

void GameWindow::Quit() {
    _parts->quitting = true;
}

void GameWindow::RunFrame(double seconds) {
    _parts->sinceLastFrame.start();
    Post(FrameBeginsEvent{seconds});
    Orvanta::RunFrame(seconds);
    Post(FrameEndedEvent{seconds});
}

bool GameWindow::FullScreen() const {
    return _parts->window.windowStates() & Qt::WindowFullScreen;
}
void GameWindow::SetFullScreen(bool fullScreen) {
    _parts->window.setWindowState(fullScreen ? Qt::WindowFullScreen : Qt::WindowNoState);
}

void GameWindow::SavePicture(const std::string& path) const {
    if (!_parts->window.grabWindow().save(QString::fromStdString(path)))
        throw std::runtime_error(Format("{0}: can't save the picture there", path));
}

std::string GameWindow::PictureOfStage(Vector2Int size) const {
    Canvas().setVisible(false);
    const QImage picture = _parts->window.grabWindow();
    Canvas().setVisible(true);
    const QQuickItem& stage = StageArea();  // the window may also have side bars
    const QRectF area = stage.mapRectToScene({{}, stage.size()});
    const double dots = picture.devicePixelRatio();
    QByteArray png;
    QBuffer file(&png);
    picture.copy(QRectF(area.topLeft() * dots, area.size() * dots).toRect())
        .scaled(size.x, size.y, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
        .convertToFormat(QImage::Format_RGB888)
        .save(&file, "PNG");
    return png.toStdString();
}

QQuickWindow& GameWindow::Quick() const {
    return _parts->window;
}
QQmlEngine& GameWindow::Engine() const {
    return _parts->engine;
}
QQuickItem& GameWindow::StageArea() const {
    return _parts->stageArea;
}
QQuickItem& GameWindow::Canvas() const {
    return _parts->canvas;
}

GameWindow& Window() {
    if (!*windows) throw std::logic_error("this game runs without a window");
    return **windows;
}
bool HasWindow() {
    return *windows;
}

}  // namespace Orvanta
