#include "Inspection.h"

#include <QtCore/QAbstractAnimation>
#include <QtCore/QCoreApplication>
#include <QtGui/QImage>
#include <QtQuick/QQuickItem>
#include <QtQuick/QQuickWindow>
#include <cmath>

#include "CutWords.h"
#include "Exhibits.h"
#include "FingerRoom.h"
#include "KeyWalk.h"
#include "app/GameWindow.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "objects/Scenes.h"
#include "screens/items/Element.h"

namespace Orvanta {

namespace {

constexpr int FrameMilliseconds = 16;

// Advances the animations by a fixed time in each frame, however long the frame really takes.
class FrameAnimations final : public QAnimationDriver {
public:
    FrameAnimations() { install(); }
    ~FrameAnimations() override { uninstall(); }

    void advance() override {
        _passed += FrameMilliseconds;
        advanceAnimation();
    }
    qint64 elapsed() const override { return _passed; }

private:
    qint64 _passed = 0;
};

void RunFrames(GameWindow& window, FrameAnimations& animations, int frames) {
    for (int i = 0; i < frames; ++i) {
        window.RunFrame(FrameMilliseconds / 1000.);
        animations.advance();
        QCoreApplication::processEvents();
    }
}

bool AwaitsPicture(const QQuickItem& item) {
    constexpr int loading = 2;  // QQuickImageBase::Loading
    if (item.inherits("QQuickImageBase") && item.property("status").toInt() == loading) return true;
    return std::ranges::any_of(
        item.childItems(), [](const QQuickItem* child) { return AwaitsPicture(*child); });
}

// Waits for pictures that are loaded by other threads. FindUnreadable compares two pictures of a screen, and
// would take a picture that appears between them for text.
void AwaitPictures(GameWindow& window, FrameAnimations& animations) {
    if (!AwaitsPicture(window.Canvas())) return;
    while (AwaitsPicture(window.Canvas()))
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 100);
    RunFrames(window, animations, 30);  // until the picture has faded in
}

// Resets the clock and the random numbers, so that a screen looks the same each time.
void ResetClockAndRandom() {
    Time().Drive({});
    RulesRandom() = LocalRandom() = Random(1);
}

// --- the language

// Returns the names of the screen's items that have been deleted although the screen's class still uses them.
std::string FindEmptied(const GameObject& object) {
    std::string found;
    const Element* element = Element::Of(object);
    if (element && !element->Item()) found += " " + object.Name();
    for (const GameObject* child : object.Children()) found += FindEmptied(*child);
    return found;
}

// --- the contrast

// Returns the relative luminance of a colour, from 0 to 1.
double Luminance(QRgb point) {
    const QColor color(point);
    const auto linear = [](double part) {
        return part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * linear(color.redF()) + 0.7152 * linear(color.greenF()) + 0.0722 * linear(color.blueF());
}

double Contrast(double one, double other) {
    return (std::max(one, other) + 0.05) / (std::min(one, other) + 0.05);
}

// Returns true if the text has an outline or is drawn over a copy of itself. Such texts are readable on any
// background.
bool HasEdge(const QQuickItem& words) {
    if (words.property("style").toInt() != 0) return true;
    const QVariant text = words.property("text");
    return std::ranges::any_of(words.parentItem()->childItems(),
        [&](const QQuickItem* other) { return other != &words && other->property("text") == text; });
}

// Finds the texts whose contrast has to be checked. Nearly transparent texts are left out, because disabled
// controls are pale on purpose.
void FindWords(QQuickItem& item, double opacity, std::vector<QQuickItem*>& found) {
    opacity *= item.opacity();
    if (!item.isVisible() || opacity <= 0.5) return;
    if (item.inherits("QQuickText") && !item.property("text").toString().trimmed().isEmpty() &&
        !HasEdge(item))
        found.push_back(&item);
    for (QQuickItem* child : item.childItems()) FindWords(*child, opacity, found);
}

// Returns the contrast between a text and its background, as both are drawn. Returns infinity if there is
// nothing to compare, because the text is covered or has nothing but the 3D scene behind it, which isn't
// drawn here.
double ContrastOf(const QRect& area, const QImage& picture, const QImage& behind, const QImage& onWhite) {
    std::vector<double> contrasts;
    for (int y = std::max(area.top(), 0); y <= std::min(area.bottom(), picture.height() - 1); ++y)
        for (int x = std::max(area.left(), 0); x <= std::min(area.right(), picture.width() - 1); ++x) {
            const QRgb letter = picture.pixel(x, y), back = behind.pixel(x, y);
            if (letter != back && back == onWhite.pixel(x, y))
                contrasts.push_back(Contrast(Luminance(letter), Luminance(back)));
        }
    constexpr size_t minPixels = 20;  // pixels; fewer belong to the edge of another item
    if (contrasts.size() < minPixels) return INFINITY;
    const auto full =
        // Ignores the paler pixels at the edges of letters.
        contrasts.begin() + std::ptrdiff_t(contrasts.size() * 4 / 5);
    std::ranges::nth_element(contrasts, full);
    return *full;
}

std::string FindUnreadable(GameWindow& window) {
    constexpr double minContrast = 3;
    std::vector<QQuickItem*> all;
    FindWords(window.Canvas(), 1, all);
    if (all.empty()) return {};

    QQuickWindow& quick = window.QuickWindow();
    const QImage picture = quick.grabWindow();
    for (QQuickItem* words : all) words->setProperty("color", QColor(Qt::transparent));
    const QImage behind = quick.grabWindow();
    quick.setColor(Qt::white);
    const QImage onWhite = quick.grabWindow();
    quick.setColor(Qt::black);

    std::string unreadable;
    for (const QQuickItem* words : all) {
        const QRect area = words->mapRectToScene(words->boundingRect()).toRect();
        const double contrast = ContrastOf(area, picture, behind, onWhite);
        if (contrast < minContrast)
            unreadable += Format(
                " '{0}' ({1:F1})", words->property("text").toString().left(30).toStdString(), contrast);
    }
    return unreadable;
}

// --- all of it

// Returns the problems of the current screen. Leaves the game in English.
std::string FindProblems(
    GameWindow& window, FrameAnimations& animations, const Scene& scene, const std::string& name) {
    std::string problems;
    LocalizationManager::SelectLocale(LocaleType::KO_KR);
    // Deletes the items that the change of language has replaced.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    std::string emptied;
    for (const GameObject* object : scene.Roots()) emptied += FindEmptied(*object);
    if (!emptied.empty()) problems += Format("{0}: another language takes away{1}\n", name, emptied);
    LocalizationManager::SelectLocale(LocaleType::EN_US);
    RunFrames(window, animations, 2);
    // The test room is made for a mouse.
    const std::string crowded = name == "TestRoomUI" ? "" : FindTooCrowded();
    if (!crowded.empty()) problems += Format("{0}: too close to others for a finger:{1}\n", name, crowded);
    const std::string unreadable = FindUnreadable(window);
    if (!unreadable.empty()) problems += Format("{0}: hardly to be read:{1}\n", name, unreadable);
    const std::string missed = FindOutOfReach([&](int frames) { RunFrames(window, animations, frames); });
    if (!missed.empty()) problems += Format("{0}: keys don't lead to{1}\n", name, missed);
    return problems;
}

}  // namespace

std::string Inspect(GameWindow& window, const std::vector<Exhibit>& screens) {
    FrameAnimations animations;
    std::string problems;
    for (const Exhibit& screen : screens)
        for (const LocaleType language : {LocaleType::KO_KR, LocaleType::EN_US}) {
            if (screen.Kind == Exhibit::Model) continue;
            ResetClockAndRandom();
            LocalizationManager::SelectLocale(language);
            Scene& scene = LoadedScenes().AddEmptyScene(screen.Name);
            LoadedScenes().SetActive(scene);
            try {
                screen.Show();
                RunFrames(window, animations, 20);
                AwaitPictures(window, animations);
                const std::string cut = FindCutWords(window.Canvas());
                if (!cut.empty()) problems += Format("{0}: no room for{1}\n", screen.Name, cut);
                if (language == LocaleType::EN_US)
                    problems += FindProblems(window, animations, scene, screen.Name);
            } catch (const std::exception& error) {
                problems += Format("{0}: {1}\n", screen.Name, error.what());
            }
            LoadedScenes().Unload(scene);
            RunFrames(window, animations, 2);
            QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        }
    return problems;
}

}  // namespace Orvanta
