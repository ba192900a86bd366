#include "app/DrawnPoints.h"

#include <QtGui/QOpenGLContext>
#include <QtGui/QOpenGLExtraFunctions>
#include <atomic>

#include "app/GameWindow.h"

namespace Orvanta {

// Runs on the render thread, because a query belongs to the OpenGL context that is current there.
struct DrawnPoints::Counter {
    static constexpr GLenum SamplesPassed = 0x8914;  // Qt's header lacks it, as OpenGL ES has no such query

    void Begin() {
        QOpenGLContext* context = QOpenGLContext::currentContext();  // null before the first picture
        if (!context || context->isOpenGLES()) return;
        if (!query) context->extraFunctions()->glGenQueries(1, &query);
        context->extraFunctions()->glBeginQuery(SamplesPassed, query);
        counting = true;
    }
    void End() {
        if (!std::exchange(counting, false)) return;
        QOpenGLExtraFunctions& gl = *QOpenGLContext::currentContext()->extraFunctions();
        GLuint drawn = 0;
        gl.glEndQuery(SamplesPassed);
        gl.glGetQueryObjectuiv(query, GL_QUERY_RESULT, &drawn);
        points += drawn;
        ++pictures;
    }

    GLuint query = 0;
    bool counting = false;
    std::atomic<uint64_t> points = 0, pictures = 0;
};

DrawnPoints::DrawnPoints(GameWindow& window) : _counter(std::make_shared<Counter>()) {
    const auto on = [&window, this](auto signal, void (Counter::*react)()) {
        QObject::connect(
            &window.Quick(), signal, &window.Quick(), [counter = _counter, react] { (*counter.*react)(); },
            Qt::DirectConnection);
    };
    on(&QQuickWindow::beforeFrameBegin, &Counter::Begin);
    on(&QQuickWindow::afterFrameEnd, &Counter::End);
}
DrawnPoints::~DrawnPoints() = default;

double DrawnPoints::PerPicture() {
    const uint64_t points = _counter->points.exchange(0), pictures = _counter->pictures.exchange(0);
    return pictures ? double(points) / 1e6 / double(pictures) : 0;
}

}  // namespace Orvanta
