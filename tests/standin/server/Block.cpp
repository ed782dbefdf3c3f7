#include "tests/standin/server/StandIn.h"

#include <QFile>
#include <QFileInfo>

// A block is the text of the file "blocks/<code>.json".
STANDIN_ACTION(block, [](StandIn&, const ServerRequest& request) {
    const QString code = QFileInfo(request.parameter("code")).fileName();
    QFile file(StandIn::folder() + "/blocks/" + code + ".json");
    if (!file.open(QIODevice::ReadOnly)) return StandIn::Reply{{}, 404, "没有这个内容"};
    return StandIn::Reply{{{"block", QString::fromUtf8(file.readAll())}}};
})
