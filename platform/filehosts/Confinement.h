#pragma once

// From here on this program can use what it has open, and neither open files, nor start another program, nor
// reach the network. It ends with the other end of the socket, also while it works.
void confine(int socket);
