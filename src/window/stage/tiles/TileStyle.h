#pragma once

#include <QtCore/QObject>
#include <QtGui/QColor>

namespace Orvanta {

// The colours and sizes of tiles, which a QML file defines:
//
//     TileStyle { cover: "#7fd65c"; body: "#e0a868" }
class TileStyle : public QObject {
    Q_OBJECT
    Q_PROPERTY(QColor body MEMBER Body)
    Q_PROPERTY(QColor depths MEMBER Depths)  // the colour of the body far below the surface
    Q_PROPERTY(QColor cover MEMBER Cover)    // the colour of the layer on top of the ground, such as grass
    Q_PROPERTY(float coverHeight MEMBER CoverHeight)  // 0 means no cover
    Q_PROPERTY(QColor stones MEMBER Stones)
    Q_PROPERTY(float stoneShare MEMBER StoneShare)  // the share of tiles below the surface that show a stone
    Q_PROPERTY(float depth MEMBER Depth)            // the size along z

public:
    QColor Body = "#e0a868", Depths = "#a5648a", Cover = "#7fd65c", Stones = "#c98a5e";
    float CoverHeight = 30, StoneShare = 0.2f, Depth = 250;
};

}  // namespace Orvanta
