#include "app/Reader/Notes/NoteSharing.h"

#include "app/Reader/Shell/Later/LaterButton.h"

void sharePassage(const ZQEBook&, const QString&, const QString&, SharedPassage, UIViewController*) {
    laterButtonClicked("分享");
}
