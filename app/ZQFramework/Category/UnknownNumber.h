#pragma once

#include <QString>

// Stands for a number that no answer has told yet. A 0 would be an answer.
inline const QString unknownNumber = QStringLiteral("–");
