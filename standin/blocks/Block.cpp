#include "standin/core/Registry.h"

namespace standin {
// A block is the text of the file "blocks/<code>.json" of any topic.
STANDIN_ACTION(block) {
    const QString file = Registry::shared().blocks.value(call.text("code"));
    if (file.isEmpty()) refuse(Status::NotFound, "没有这个内容");
    return {{"block", QString::fromUtf8(topicFile(file))}};
}
}
