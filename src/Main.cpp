#include <cstdio>

int main() { std::puts("orvane2"); }
