/*
 * Makes PuffSource known to QML as soon as the Qt application object is constructed.
 */
#include "stage/show/PuffSource.h"

#include <QtCore/QCoreApplication>
#include <QtQml/QQmlEngine>

namespace Orvanta {

static void RegisterPuffSource() {
    qmlRegisterType<PuffSource>("Orvanta", 1, 0, "PuffSource");
}
Q_COREAPP_STARTUP_FUNCTION(RegisterPuffSource)

}  // namespace Orvanta
