#pragma once

// Reminds the user every day at ten to sign in.
namespace SignNotification {
inline constexpr char name[] = "SignInNotification"; // key and value in its user information
inline constexpr char text[] = "连续签到掉铃铛，钱包君再也不会瘦成一道闪电啦！";

void registerLocalNotification(bool wanted);
bool isRegistered();
}
