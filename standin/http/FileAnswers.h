#pragma once

#include "standin/http/Messages.h"

namespace standin {
// As a web server gives them: whole, or the range that was asked for.
ServerAnswer answerWithBytes(const QByteArray& content, const QByteArray& type, const ServerRequest& request);
ServerAnswer answerWithFile(const QString& path, const ServerRequest& request); // 404 when there is none

ServerAnswer answerWithSvg(const QString& drawing);
ServerAnswer answerWithHtml(const QString& page);
}
