#pragma once

#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/core/AsyncTask.h"

// A book's file, opened beside the main thread: to know whether it can be read, and then for its reader.
struct OpenedFile {
    Ref<ZQKernel> kernel; // the one that the book's reader needs
    int cartoonState = ZQEBook::NotProbed;
    QString objection; // why it can't be read; empty when it can

    // The copy is for that thread alone. The task ends on the main thread.
    static AsyncTask<OpenedFile> open(const Ref<ZQReadBook>& copyOfBook);
};
