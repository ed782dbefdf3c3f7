#pragma once

#include <QString>

// Whose things a list holds.
namespace SelfType {
inline const QString own = "0";
inline const QString other = "1"; // named by a public id
}
