#include "platform/ui/dictionary/UIReferenceLibraryViewController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(UIReferenceLibraryViewController)

void UIReferenceLibraryViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    termLabel->setText(term.simplified());
}

#include "moc_UIReferenceLibraryViewController.cpp"
