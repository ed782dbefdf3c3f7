#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://Examples/ExamplePromptController: shows a notice of the server, or the prompt for what went wrong.
// With the parameter "code" it begins with the prompt for that error instead of loading.
class ExamplePromptController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(int, code)
    FIELD(Ref<UILabel>, noticeLabel)
public:
    Schemes schemes() const override { return {{"code", {Scheme::Optional, "NSInteger"}}}; }

    void buildData() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int errorCode) override;
};
