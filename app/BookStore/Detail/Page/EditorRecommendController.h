#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UITextView.h"

// sb://BookStore/EditorRecommendController: the editor's words in full. As the scene
// PaperBookExtractController it shows a paper book's excerpt.
class EditorRecommendController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(QString, recommendText)
    FIELD(Ref<UITextView>, textView)
public:
    Schemes schemes() const override { return {{"recommendText", {Scheme::Required, "NSString"}}}; }
    void buildUI() override;
};
