#include "app/DrawnPixels.h"

#include <QtGui/QOpenGLContext>
#include <QtGui/QOpenGLExtraFunctions>
#include <atomic>

#include "app/GameWindow.h"

namespace Orvanta {

// Counts the pixels with an OpenGL query. BeginPicture and EndPicture run on the render thread, because a
// query belongs to the OpenGL context that is current there.
struct DrawnPixels::Counter {
    static constexpr GLenum SamplesPassed = 0x8914;  // Qt's header lacks it, as OpenGL ES has no such query

    void BeginPicture() {
        QOpenGLContext* context = QOpenGLContext::currentContext();  // null before the first picture
        if (!context || context->isOpenGLES()) return;
        if (!query) context->extraFunctions()->glGenQueries(1, &query);
        context->extraFunctions()->glBeginQuery(SamplesPassed, query);
        isCounting = true;
    }
    void EndPicture() {
        if (!isCounting) return;
        isCounting = false;
        QOpenGLExtraFunctions& gl = *QOpenGLContext::currentContext()->extraFunctions();
        GLuint pixelsOfPicture = 0;
        gl.glEndQuery(SamplesPassed);
        gl.glGetQueryObjectuiv(query, GL_QUERY_RESULT, &pixelsOfPicture);
        pixels += pixelsOfPicture;
        ++pictures;
    }

    GLuint query = 0;
    bool isCounting = false;
    std::atomic<uint64_t> pixels = 0, pictures = 0;
};

DrawnPixels::DrawnPixels(GameWindow& window) : _counter(std::make_shared<Counter>()) {
    QQuickWindow& quickWindow = window.QuickWindow();
    const auto connect = [&](auto signal, void (Counter::*handler)()) {
        // The connection shares the counter, since the render thread may use it after ~DrawnPixels.
        const auto call = [counter = _counter, handler] { (*counter.*handler)(); };
        QObject::connect(&quickWindow, signal, &quickWindow, call, Qt::DirectConnection);
    };
    connect(&QQuickWindow::beforeFrameBegin, &Counter::BeginPicture);
    connect(&QQuickWindow::afterFrameEnd, &Counter::EndPicture);
}
DrawnPixels::~DrawnPixels() = default;

void DrawnPixels::Restart() {
    _counter->pixels = 0;
    _counter->pictures = 0;
}

double DrawnPixels::MillionsPerPicture() const {
    const uint64_t pixels = _counter->pixels, pictures = _counter->pictures;
    return pictures ? double(pixels) / 1e6 / double(pictures) : 0;
}

}  // namespace Orvanta
