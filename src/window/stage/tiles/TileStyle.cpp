/*
 * Lets QML files that import Orvanta 1.0 create a TileStyle.
 */
#include "stage/tiles/TileStyle.h"

#include <QtCore/QCoreApplication>
#include <QtQml/QQmlEngine>

namespace Orvanta {

static void RegisterTileStyle() {
    qmlRegisterType<TileStyle>("Orvanta", 1, 0, "TileStyle");
}
// The constructor of QCoreApplication calls the function.
Q_COREAPP_STARTUP_FUNCTION(RegisterTileStyle)

}  // namespace Orvanta
