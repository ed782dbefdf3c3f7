#pragma once

#include "app/Reader/Notes/ZQNoteTextView.h"
#include "app/Reader/Selection/Passage.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"

// A presented page that quotes a passage and takes up to a thousand characters about it.
class PassagePage : public ZQViewController, public UITextViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIButton>, backButton)
    FIELD(Ref<UIButton>, saveButton)
    FIELD(Ref<UILabel>, contentView) // the quotation
    FIELD(Ref<ZQNoteTextView>, noteView)
    FIELD(Ref<UILabel>, leftWordsLabel)
public:
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void textViewDidChange(UITextView*) override;

protected:
    explicit PassagePage(const Passage& passage) : passage(passage) {}
    Q_SLOT void close();

    const Passage passage;

private:
    void darken(); // for the night
};
