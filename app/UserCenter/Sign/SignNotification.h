#pragma once

#include "app/ZQFramework/ComesLater.h"

// Reminds the user every day to sign in.
namespace SignNotification {
inline void registerLocalNotification(bool wanted) {
    if (wanted) comesLater("The daily reminder");
}
inline void showSignLocalNotification() { comesLater("The daily reminder"); }
}
