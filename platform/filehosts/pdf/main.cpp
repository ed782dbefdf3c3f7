#include "platform/filehosts/pdf/Document.h"
#include "platform/filehosts/pdf/Rehearsal.h"

// pdfhost SOCKET MEMORY FONTS: reads one PDF for the application.
int main(int count, char** arguments) {
    if (count != 4) return 2;
    const Fonts fonts(arguments[3]);
    Questions questions(arguments[1], arguments[2]);
    rehearse(fonts, questions);
    for (Document document(questions, fonts);; questions.answer()) {
        questions.receive();
        document.answer();
    }
}
