#include "app/Examples/ExamplePromptController.h"

#include "app/ZQ50API/Block.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExamplePromptController)

void ExamplePromptController::buildData() {
    ZQViewController::buildData();
    business = make<ZQBusiness>();
    if (code)
        business->setError({ZQAPI::domain, code});
    else
        loadData({});
}

void ExamplePromptController::loadData(const QVariant&) {
    ZQHUD::loadinginView(view());
    ZQ50API::loadBlockWithCode("example_notice")
        .continueWith(this, [this](const AsyncTask<Ref<BlockRequest>>& answer) {
            ZQHUD::hideHUDInView(view(), false);
            if (answer.error()) return business->setError(answer.error());
            const QString notice = answer.result() ? answer.result()->message() : QString();
            noticeLabel->setText(notice);
            business->setError(notice.isEmpty() ? Error{ZQAPI::domain, emptyResult} : Error());
        });
}

QString ExamplePromptController::promptValueOnPromptType(int errorCode, PromptPart part) {
    if (errorCode != emptyResult) return {};
    return QStringList{"example_empty", "还没有公告", "刷新", "#2276B7"}.value(part);
}

#include "moc_ExamplePromptController.cpp"
