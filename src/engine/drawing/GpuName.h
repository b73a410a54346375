#pragma once

// What the graphics driver holds for one of our things: made on first use and freed with it. Without a window there is
// none, and a closed window takes all of them along.
class GpuName {
public:
    enum class Kind { Texture, Buffer, Vertices, Frame, Surface, Program };

    explicit GpuName(Kind kind) : _kind(kind) {}
    GpuName(const GpuName&) = delete;
    GpuName& operator=(const GpuName&) = delete;
    ~GpuName() { Free(); }

    unsigned Get(); // makes it when needed
    bool IsMade() const;
    void Free();

    static bool CanDraw(); // a window is open
    static int Windows();  // opened so far
    static void WindowOpened();
    static void WindowClosed();

private:
    Kind _kind;
    unsigned _name = 0;
    int _window = 0; // the one it was made for
};
