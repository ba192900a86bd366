#include <QtCore/QElapsedTimer>
#include <QtCore/QTimer>
#include <QtQuick/QQuickWindow>
#include <ctime>

#include "Puppet.h"
#include "Strip.h"
#include "animation/Animator.h"
#include "app/GameWindow.h"
#include "assets/Assets.h"
#include "core/Peer.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "stage/Stage.h"
#include "view/CameraRig.h"
#include "view/VirtualCamera.h"
using namespace Orvanta;
int main(int c, char** v) {
    Peer peer;
    Peer::Scope scope(peer);
    GameWindow window;
    Stage stage(window);
    const char* heroes[] = {"Dozavi", "Zivor", "Zuziru", "Reru"};
    const auto def = Assets().Load<AnimatorDefinition>("animators/runner");
    Strip strip;
    strip.Build();
    GameObject* first = nullptr;
    for (int h = 0; h < 4; ++h) {
        GameObject& o = GameObject::Create(heroes[h]);
        o.Add<Animator>().SetDefinition(def);
        o.Add<Visual>().SetAsset(heroes[h]);
        o.Add<Puppet>().Set(strip, 9 - h * 1.6f, 7.5f - 0.15f * h);
        if (!first) first = &o;
    }
    GameObject& cam = GameObject::Create("Camera");
    cam.SetRotation(Quaternion::FromEuler({5, 0, 0}));
    VirtualCamera& vc = cam.Add<VirtualCamera>();
    vc.Follow = first;
    vc.Distance = 15;
    vc.ScreenX = 0.55;
    vc.ScreenY = 0.66;
    vc.Damping = {0.4, 0.8, 0.5};
    static int frames = 0, shot = 0;
    static QElapsedTimer t;
    static clock_t cpu;
    QObject::connect(&window.Quick(), &QQuickWindow::frameSwapped, &window.Quick(), [&] {
        if (frames++ == 5) t.start(), cpu = clock();
        if (t.isValid() && t.elapsed() > 1500 * (shot + 1)) {
            if (!shot) {
                printf("fps %.1f cpu/frame %.1f ms\n", (frames - 6) * 1000.0 / t.elapsed(), double(clock() - cpu) / CLOCKS_PER_SEC * 1000 / (frames - 6));
                fflush(stdout);
            }
            if (c > 1) window.SavePicture(std::string(v[1]) + std::to_string(shot) + ".png");
            if (++shot == 4) _exit(0);
        }
    });
    window.Run();
}
