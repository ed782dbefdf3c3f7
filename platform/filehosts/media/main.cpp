#include "platform/filehosts/media/Medium.h"

// mediahost SOCKET MEMORY: reads one film or sound for the application.
int main(int count, char** arguments) {
    if (count < 3) return 2;
    Questions questions(arguments[1], arguments[2]);
    for (Medium medium(questions);; questions.answer()) {
        questions.receive();
        medium.answer();
    }
}
