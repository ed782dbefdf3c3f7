/*
 * Keeps a drawn prize in the user defaults as the raw map of the draw, so that it outlives the
 * application, and builds a fresh model from that map on each load. Keeping another prize under
 * the same key replaces the former one. What is stored stays until forget() is called; showing it
 * in the pop-up does not remove it.
 */
#include "app/Discover/Shake/UnclaimedPrize.h"

#include "app/Common/Owner.h"
#include "app/Discover/Shake/ZQShakeLuckyViewController.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/UserDefaults.h"

namespace {
QString prizeKey() { return Owner::key("unclaimedPrize"); }
}

void UnclaimedPrize::keep(const QVariantMap& drawn) {
    UserDefaults::standard().set(prizeKey(), drawn);
    UserDefaults::standard().synchronize();
}

void UnclaimedPrize::forget() {
    UserDefaults::standard().remove(prizeKey());
    UserDefaults::standard().synchronize();
}

Ref<ZQPersonShakeGiftModel> UnclaimedPrize::load() {
    const QVariantMap drawn = UserDefaults::standard().object(prizeKey()).toMap();
    return drawn.isEmpty() ? nullptr : ZQPersonShakeGiftModel::initWithDictionary(drawn);
}

void UnclaimedPrize::offer() {
    if (!load()) return;
    // The prize is loaded again when the question's turn comes, since it may have been answered
    // while waiting.
    askInTurn([]() -> Ref<Object> {
        const Ref<ZQPersonShakeGiftModel> prize = load();
        UINavigationController* pages = ZQRoute::route().navigationController();
        if (!prize || !pages) return nullptr;
        const auto question = make<ZQShakeLuckyViewController>();
        question->giftModel = prize;
        setPopUpViewSize(question.get(), pages->view()->size());
        showPopUpViewController(pages, question, PopUpAnimation::Fade, false);
        return question;
    });
}
