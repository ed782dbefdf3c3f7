/*
 * Shows a notice from the server or a prompt in its place. A nonzero code is set as an error
 * without any request; otherwise the notice is loaded.
 */
#include "app/Examples/ExamplePromptController.h"

#include "app/ZQ50API/Block.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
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
    showLoadingWhile(this, business->askForContent(ZQ50API::loadBlockWithCode("example_notice")))
        .then(this, [this](const Ref<BlockRequest>& notice) {
            noticeLabel->setText(notice->message());
            // A request can succeed with an empty message. Setting the error makes that case count
            // as an empty result.
            if (notice->message().isEmpty()) business->setError(ZQBusiness::emptyError());
        });
}

ZQPromptMetadata ExamplePromptController::promptMetadataForError(int errorCode) {
    // Codes other than emptyResult get no picture or text from here.
    if (errorCode != emptyResult) return {};
    return {"example_empty", "还没有公告", refreshAnswer(), "#2276B7"};
}

#include "moc_ExamplePromptController.cpp"
