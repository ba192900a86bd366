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

PerGameInstance<GameWindow*> currentWindow;  // null if the game instance has none

constexpr double CanvasWidth = 1920, CanvasHeight = 1080;

}  // namespace

struct GameWindow::Parts final : QObject {
    explicit Parts(GameWindow& owner);

    void RunNextFrame();
    void UpdateLayout();
    void UpdateSideBars(const QRectF& pictureInWindow);
    void OnStateChanged(Qt::WindowState state);
    bool eventFilter(QObject* /*window*/, QEvent* event) override;

    GameWindow& owner;
    GameInstance& instance = GameInstance::Current();
    QQmlEngine engine;
    QObject* look = engine.singletonInstance<QObject*>(qmlTypeId("Orvanta", 1, 0, "Look"));
    QQuickWindow window;
    // What the game shows: the stage with the 3D world and, in front of it, the canvas with the screens. The
    // rest of the window is covered by side bars.
    QQuickItem picture{window.contentItem()};
    QQuickItem stageArea{&picture}, canvas{&picture};
    std::unique_ptr<QObject> sideBars;  // created when the window isn't 16:9 for the first time
    QTimer frameTimer;
    QElapsedTimer sinceLastFrame;
    bool isMinimised = false;
    bool isQuitting = false;
};

GameWindow::Parts::Parts(GameWindow& owner) : owner(owner) {
    window.setColor(Qt::black);
    picture.setTransformOrigin(QQuickItem::TopLeft);
    QQmlProperty::write(&picture, "layer.smooth", true);  // matters when UpdateLayout stretches the picture
    canvas.setSize({CanvasWidth, CanvasHeight});
    canvas.setTransformOrigin(QQuickItem::TopLeft);
    // Clipping hides what lies over the side bars, for example while a screen slides in from outside. It also
    // saves draw calls: Qt can only draw several items at once if they have the same scale as the item that
    // clips them. Most items have the scale of the canvas, and usually not that of the window.
    canvas.setClip(true);

    window.installEventFilter(this);
    connect(&window, &QWindow::widthChanged, this, &Parts::UpdateLayout);
    connect(&window, &QWindow::heightChanged, this, &Parts::UpdateLayout);
    connect(&window, &QWindow::screenChanged, this, &Parts::UpdateLayout);
    connect(&window, &QWindow::windowStateChanged, this, &Parts::OnStateChanged);

    frameTimer.setTimerType(Qt::PreciseTimer);
    frameTimer.setSingleShot(true);
    connect(&frameTimer, &QTimer::timeout, this, &Parts::RunNextFrame);

    // Screens are drawn without a depth test. Otherwise, they would be hidden behind the stage, because it
    // leaves its depth values in the window's buffer.
    QQuickGraphicsConfiguration graphics;
    graphics.setDepthBufferFor2D(false);
    window.setGraphicsConfiguration(graphics);
}

// Shows the game's picture in the middle of the window, as large as it fits. If it covers more pixels of the
// display than 1920 x 1080, only a picture of that size is rendered and then stretched, since more pixels
// would cost much time for little visible gain.
void GameWindow::Parts::UpdateLayout() {
    // Sizes and positions are in units of the window. A unit can have several pixels of the display. The
    // canvas always has 1920 x 1080 points.
    const double unitsPerPoint = std::min(window.width() / CanvasWidth, window.height() / CanvasHeight);
    const QSizeF shownSize(CanvasWidth * unitsPerPoint, CanvasHeight * unitsPerPoint);
    const QPointF corner(
        (window.width() - shownSize.width()) / 2, (window.height() - shownSize.height()) / 2);

    // At most one pixel is rendered for each point. If the display has more, the picture is stretched.
    const double displayPixelsPerPoint = unitsPerPoint * window.effectiveDevicePixelRatio();
    const double renderedPixelsPerPoint = std::min(displayPixelsPerPoint, 1.);
    const double stretch = std::max(displayPixelsPerPoint, 1.);
    const bool isStretched = stretch > 1;
    const QSizeF unstretchedSize = shownSize / stretch;

    look->setProperty("pixelsPerPoint", renderedPixelsPerPoint);
    look->setProperty("stretched", isStretched);
    // A layer is first rendered in its own size, and only the result is stretched.
    QQmlProperty::write(&picture, "layer.enabled", isStretched);
    picture.setPosition(corner);
    picture.setSize(unstretchedSize);
    picture.setScale(stretch);  // also stretches the stage and the canvas, which are in the picture
    stageArea.setSize(unstretchedSize);
    canvas.setScale(unitsPerPoint / stretch);
    UpdateSideBars({corner, shownSize});
}

void GameWindow::Parts::UpdateSideBars(const QRectF& pictureInWindow) {
    const bool areVisible = pictureInWindow.x() >= 1 || pictureInWindow.y() >= 1;
    if (!sideBars && !areVisible) return;
    if (!sideBars)
        sideBars.reset(
            CreateQmlObject(engine, "SideBars", {{"parent", QVariant::fromValue(window.contentItem())}}));
    if (sideBars) sideBars->setProperty("picture", pictureInWindow);
}

void GameWindow::Parts::OnStateChanged(Qt::WindowState state) {
    const bool wasMinimised = isMinimised;
    isMinimised = state == Qt::WindowMinimized;
    if (isMinimised == wasMinimised) return;
    const GameInstance::Scope scope(instance);
    Post(MinimiseEvent{isMinimised});
}

void GameWindow::Parts::RunNextFrame() {
    const GameInstance::Scope scope(instance);
    const double secondsSinceLastFrame = double(sinceLastFrame.nsecsElapsed()) / 1e9;
    sinceLastFrame.start();
    owner.RunFrame(secondsSinceLastFrame);
    if (isQuitting || IsQuitRequested()) {
        Post(QuitEvent{});
        QCoreApplication::exit();
        return;
    }
    window.update();
    // When a picture has reached the screen, the window's signal frameSwapped runs the next frame. If that
    // takes too long, the timer runs it instead.
    constexpr int intervalWhileHidden = 16;  // a hidden window renders no pictures
    constexpr int maxWaitForPicture = 50;    // a picture may be late if other windows cover this one
    frameTimer.start(window.isExposed() ? maxWaitForPicture : intervalWhileHidden);
}

bool GameWindow::Parts::eventFilter(QObject* /*window*/, QEvent* event) {
    const GameInstance::Scope scope(instance);
    switch (event->type()) {
        case QEvent::Close:
            isQuitting = true;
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

// Returns 1280 x 720, or a smaller size that fits on the display. Not every desktop shrinks a window that is
// larger than the display.
static QSize DefaultSize() {
    const QSize preferred(1280, 720), available = QGuiApplication::primaryScreen()->availableSize();
    return preferred.scaled(available.boundedTo(preferred), Qt::KeepAspectRatio);
}

GameWindow::GameWindow(const WindowSettings& settings) {
    StartQt();
    UseContentFonts();
    _parts = std::make_unique<Parts>(*this);
    _parts->window.setTitle(QString::fromStdString(settings.Title));
    const QSize size = settings.Size ? QSize(settings.Size->x, settings.Size->y) : DefaultSize();
    // The player can't make the window smaller than this, unless it already starts smaller.
    constexpr QSize minReadableSize(CanvasWidth / 3, CanvasHeight / 3);
    _parts->window.setMinimumSize(size.boundedTo(minReadableSize));
    _parts->window.resize(size);
    _parts->UpdateLayout();
    if (settings.FullScreen) SetFullScreen(true);
    *currentWindow = this;
    Post(WindowOpenedEvent{});
}

GameWindow::~GameWindow() {
    Post(WindowClosesEvent{});
    ObjectLifecycle().DestroyMarked();  // objects that were never active release their items when freed
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    qDeleteAll(_parts->canvas.childItems());  // items without an object, such as the focus frame
    *currentWindow = nullptr;
}

void GameWindow::Run() {
    QuitOnSignals();
    // Without a graphics card, nothing limits the render thread to the display's rate, and it would keep all
    // cores busy. This handler runs on that thread and makes it wait.
    if (!HasGraphicsCard())
        QObject::connect(
            &_parts->window, &QQuickWindow::frameSwapped, _parts.get(),
            [limiter = FrameLimiter()]() mutable { limiter.Wait(); }, Qt::DirectConnection);
    QObject::connect(&_parts->window, &QQuickWindow::frameSwapped, _parts.get(), &Parts::RunNextFrame,
        Qt::QueuedConnection);
    _parts->window.setVisible(true);
    _parts->sinceLastFrame.start();
    _parts->frameTimer.start(0);
    QCoreApplication::exec();
    // Hiding the window waits until the render thread has finished its last picture. After that, the caller
    // can destroy the items in the picture.
    _parts->window.setVisible(false);
}

void GameWindow::Quit() {
    _parts->isQuitting = true;
}

void GameWindow::RunFrame(double seconds) {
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
        throw std::runtime_error(Format("Can't save the window's picture as {0}", path));
}

std::string GameWindow::StageAsPng(Vector2Int size) const {
    Canvas().setVisible(false);  // hides the screens, which cover the stage
    const QImage picture = _parts->window.grabWindow();
    Canvas().setVisible(true);
    const QQuickItem& stage = StageArea();
    const QRectF area = stage.mapRectToScene({{}, stage.size()});
    const double pixelRatio = picture.devicePixelRatio();
    const QRectF stageInPicture(area.topLeft() * pixelRatio, area.size() * pixelRatio);
    QByteArray png;
    QBuffer file(&png);
    picture
        .copy(stageInPicture.toRect())  // leaves out the side bars
        .scaled(size.x, size.y, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
        .convertToFormat(QImage::Format_RGB888)
        .save(&file, "PNG");
    return png.toStdString();
}

QQuickWindow& GameWindow::QuickWindow() const {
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
    if (!*currentWindow) throw std::logic_error("Window() was called in a game without a window");
    return **currentWindow;
}
bool HasWindow() {
    return *currentWindow;
}

}  // namespace Orvanta
