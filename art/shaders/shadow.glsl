// Only the shape of solid things, as the light sees them.
#include "mesh.glsl"

#ifdef VERTEX
void main() { PassVertex(vertexPosition); }
#endif

#ifdef FRAGMENT
void main() {}
#endif
