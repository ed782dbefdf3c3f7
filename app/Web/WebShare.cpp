/*
 * Hands comesLater one line that names the title, type and link.
 */
#include "app/Web/WebShare.h"

#include "app/ZQFramework/ComesLater.h"

void WebShare::showOver(UIViewController&) const {
    comesLater(QString("Sharing \"%1\" as type %2 with the link <%3>")
                   .arg(title, QString::number(moduleType), link));
}
