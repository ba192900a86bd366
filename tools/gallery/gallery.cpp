#include <QtCore/QElapsedTimer>
#include <QtCore/QTimer>
#include <QtQuick/QQuickWindow>
#include <ctime>

#include "animation/Animator.h"
#include "app/GameWindow.h"
#include "app/QmlFiles.h"
#include "assets/Assets.h"
#include "core/Log.h"
#include "core/Peer.h"
#include "core/Text.h"
#include "objects/GameObject.h"
#include "show/TileVisual.h"
#include "show/Visual.h"
#include "stage/Stage.h"
#include "view/CameraRig.h"
using namespace Orvanta;
int main(int c, char** v) {
    Peer peer;
    Peer::Scope scope(peer);
    GameWindow window;
    Stage stage(window);
    const char* heroes[] = {"Dozavi", "Zivor", "Zuziru", "Reru"};
    const char* clips[] = {"Idle", "Run", "Run", "Jump", "Fall", "Land", "Turn", "WallSlide", "Swing", "Hit"};
    const auto def = Assets().Load<AnimatorDefinition>("animators/runner");
    for (int h = 0; h < 4; ++h)
        for (int i = 0; i < 10; ++i) {
            GameObject& o = GameObject::Create("x");
            Animator& a = o.Add<Animator>();
            a.SetDefinition(def);
            a.Speed = 0;
            a.Restart(clips[i], 0, i == 1 ? 0 : i == 2 ? 0.25 : i == 8 ? 0.9 : 0.4);
            o.Add<Visual>().SetAsset(heroes[h]);
            o.SetPosition({1.1f + i * 2.1f, 8.8f - h * 2.9f, 0});
            o.SetRotation(Quaternion::FromEuler({0, h == 3 ? 270.f : 90.f, 0}));
            if (h == 3) o.SetLocalScale({-1, 1, 1});
        }
    for (int x = 0; x < 21; ++x)
        for (int y = 0; y < 2; ++y) {
            GameObject& o = GameObject::Create("x");
            o.SetPosition({x + 0.5f, y - 1.7f - 0.3f, 0});
            o.Add<TileVisual>().SetStyle("MeadowGround");
        }
    MainCamera().Position = {c > 2 ? (float)atof(v[2]) : 10.5f, c > 3 ? (float)atof(v[3]) : 4.6f, c > 4 ? -(float)atof(v[4]) : -17.f};
    MainCamera().FieldOfView = 40;
    static int frames = 0;
    static QElapsedTimer t;
    static clock_t cpu;
    QObject::connect(&window.Quick(), &QQuickWindow::frameSwapped, &window.Quick(), [&] {
        if (frames++ == 20) t.start(), cpu = clock();
        if (t.isValid() && t.elapsed() > 2000) {
            printf("fps %.1f cpu/frame %.1f ms\n", (frames - 21) * 1000.0 / t.elapsed(), double(clock() - cpu) / CLOCKS_PER_SEC * 1000 / (frames - 21));
            if (c > 1) window.SavePicture(v[1]);
            fflush(stdout);
            _exit(0);
        }
    });
    window.Run();
}
