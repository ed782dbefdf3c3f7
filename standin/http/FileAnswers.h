#pragma once

#include "standin/http/Messages.h"

namespace standin {
// As a web server gives them: whole, or the range that was asked for.
ServerAnswer answerWithBytes(const QByteArray& content, const QByteArray& type, const ServerRequest& request);
ServerAnswer answerWithFile(const QString& path, const ServerRequest& request); // 404 when there is none

ServerAnswer answerWithDrawing(const QByteArray& svg); // as a PNG: the application takes only pixels
ServerAnswer answerWithHtml(const QString& page);
}
