#include <cstdio>

int main()
{
    std::puts("The server can't be started yet.");
    return 1;
}
