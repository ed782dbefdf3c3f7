/*
 * Keeps a block on the latest HUD of the top window, which tell runs; without such a HUD, watch
 * does nothing.
 */
#include "app/ZQ50UI/Widgets/GivingUp.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"

namespace {
const QByteArray givingUpKey = "givingUp";
}

void GivingUp::watch(const Block& giveUp) {
    const UIWindow* window = ZQHUD::topWindow();
    auto* hud = window ? ProgressHUD::latestIn<ZQHUD>(window) : nullptr;
    if (!hud) return;
    // Wraps what is attached already, so several waits under one HUD are each given up, the
    // earliest first.
    const auto all = [earlier = hud->attached(givingUpKey).value<Block>(), giveUp] {
        if (earlier) earlier();
        giveUp();
    };
    hud->attach(givingUpKey, QVariant::fromValue<Block>(all));
}

void GivingUp::tell(const Object& hud) {
    if (const auto giveUp = hud.attached(givingUpKey).value<Block>()) giveUp();
}
