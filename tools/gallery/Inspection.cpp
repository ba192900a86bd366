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

// Animations go on with the frames, however fast these are.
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

// Some come from a thread of their own. One that arrived between two looks at a screen would pass for letters.
void AwaitPictures(GameWindow& window, FrameAnimations& animations) {
    if (!AwaitsPicture(window.Canvas())) return;
    while (AwaitsPicture(window.Canvas()))
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 100);
    RunFrames(window, animations, 30);  // it fades in
}

// The same screen each time, whatever the time is and whatever comes up at random.
void BeginAnew() {
    Time().Drive({});
    RulesRandom() = ShowRandom() = Random(1);
}

// --- the language

// What the class of a screen still holds, though its item is gone.
std::string FindEmptied(const GameObject& object) {
    std::string found;
    const Element* element = Element::Of(object);
    if (element && !element->Item()) found += " " + object.Name();
    for (const GameObject* child : object.Children()) found += FindEmptied(*child);
    return found;
}

// --- the contrast

// How light it is to the eye, from 0 to 1.
double Light(QRgb point) {
    const QColor color(point);
    const auto linear = [](double part) {
        return part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * linear(color.redF()) + 0.7152 * linear(color.greenF()) + 0.0722 * linear(color.blueF());
}

double Contrast(double one, double other) {
    return (std::max(one, other) + 0.05) / (std::min(one, other) + 0.05);
}

// Letters that stand upon others of the same word have an edge, and can be read on anything.
bool HasEdge(const QQuickItem& words) {
    if (words.property("style").toInt() != 0) return true;
    const QVariant text = words.property("text");
    return std::ranges::any_of(words.parentItem()->childItems(),
        [&](const QQuickItem* other) { return other != &words && other->property("text") == text; });
}

// What can't be pressed now is pale on purpose.
void FindWords(QQuickItem& item, double opacity, std::vector<QQuickItem*>& found) {
    opacity *= item.opacity();
    if (!item.isVisible() || opacity <= 0.5) return;
    if (item.inherits("QQuickText") && !item.property("text").toString().trimmed().isEmpty() &&
        !HasEdge(item))
        found.push_back(&item);
    for (QQuickItem* child : item.childItems()) FindWords(*child, opacity, found);
}

// Of the letters and what lies behind them, as both are drawn. Infinite where there is nothing to compare: something
// covers them, or they stand before the race itself, which isn't there.
double ContrastOf(const QRect& area, const QImage& picture, const QImage& behind, const QImage& onWhite) {
    std::vector<double> contrasts;
    for (int y = std::max(area.top(), 0); y <= std::min(area.bottom(), picture.height() - 1); ++y)
        for (int x = std::max(area.left(), 0); x <= std::min(area.right(), picture.width() - 1); ++x) {
            const QRgb letter = picture.pixel(x, y), back = behind.pixel(x, y);
            if (letter != back && back == onWhite.pixel(x, y))
                contrasts.push_back(Contrast(Light(letter), Light(back)));
        }
    constexpr size_t fewest = 20;  // points; less is the edge of something else
    if (contrasts.size() < fewest) return INFINITY;
    const auto full =
        contrasts.begin() + std::ptrdiff_t(contrasts.size() * 4 / 5);  // not those at a letter's edge
    std::ranges::nth_element(contrasts, full);
    return *full;
}

std::string FindUnreadable(GameWindow& window) {
    constexpr double least = 3;
    std::vector<QQuickItem*> all;
    FindWords(window.Canvas(), 1, all);
    if (all.empty()) return {};

    QQuickWindow& quick = window.Quick();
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
        if (contrast < least)
            unreadable += Format(
                " '{0}' ({1:F1})", words->property("text").toString().left(30).toStdString(), contrast);
    }
    return unreadable;
}

// --- all of it

// Of what is shown, in English.
std::string FindProblems(
    GameWindow& window, FrameAnimations& animations, const Scene& scene, const std::string& name) {
    std::string problems;
    LocalizationManager::SelectLocale(LocaleType::KO_KR);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);  // of items made anew
    std::string emptied;
    for (const GameObject* object : scene.Roots()) emptied += FindEmptied(*object);
    if (!emptied.empty()) problems += Format("{0}: another language takes away{1}\n", name, emptied);
    LocalizationManager::SelectLocale(LocaleType::EN_US);
    RunFrames(window, animations, 2);
    const std::string crowded = name == "TestRoomUI" ? "" : FindTooCrowded();  // that wants a mouse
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
            BeginAnew();
            LocalizationManager::SelectLocale(language);
            Scene& scene = LoadedScenes().Open(screen.Name);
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
