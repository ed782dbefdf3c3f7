#pragma once

#include <QString>

inline const QString ZQHomeGoToBookShelf = "ZQHomeGoToBookShelf"; // UserCenterController turns to its shelf
