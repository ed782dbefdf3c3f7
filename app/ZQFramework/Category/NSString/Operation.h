#pragma once

#include <QString>

bool match(const QString& text, const QString& regularExpression); // the whole text
