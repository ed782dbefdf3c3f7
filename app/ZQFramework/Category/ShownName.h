#pragma once

#include <QString>

// A person's name as lists and pages show it, who may have none.
inline QString shownName(const QString& nickName) { return nickName.trimmed().isEmpty() ? "游客" : nickName; }
