#pragma once

#include <QString>

namespace standin {
// Refuses a text that has one of them, such as "代开发票", and names them as "isIllegalWords".
void refuseForbiddenWords(const QString& text);
}
