#pragma once

#include <QtCore/QObject>
#include <QtGui/QColor>

namespace Orvanta {

// What tiles are made of. A file describes one: `TileStyle { cover: "#7fd65c"; body: "#e0a868" }`.
class TileStyle : public QObject {
    Q_OBJECT
    Q_PROPERTY(QColor body MEMBER Body)
    Q_PROPERTY(QColor depths MEMBER Depths)  // the body, well inside
    Q_PROPERTY(QColor cover MEMBER Cover)    // lies on every open top, and hangs over its edge in drops
    Q_PROPERTY(float coverHeight MEMBER CoverHeight)  // 0 for none
    Q_PROPERTY(QColor stones MEMBER Stones)
    Q_PROPERTY(float stoneShare MEMBER StoneShare)  // of the tiles, that have one in front
    Q_PROPERTY(float depth MEMBER Depth)            // from the front to the back

public:
    QColor Body = "#e0a868", Depths = "#a5648a", Cover = "#7fd65c", Stones = "#c98a5e";
    float CoverHeight = 30, StoneShare = 0.2f, Depth = 250;
};

}  // namespace Orvanta
