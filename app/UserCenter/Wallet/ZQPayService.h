#pragma once

#include <QUrl>

// Payments in other applications, which answer with a link.
namespace ZQPayService {
inline bool handleOpenURL(const QUrl&) { return false; } // no payment is under way yet
}
