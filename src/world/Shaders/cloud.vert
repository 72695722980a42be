// The corner's red tells how cloudy it must be for its cloud; those that aren't there now cost no pixels.
uniform float cloudCover;
out vec4 colour; out vec2 extra;

void main()
{
    placeCorner();
    colour = vertexColor;
    extra = vertexTexCoord;
    if (colour.r - .12 > cloudCover) gl_Position = vec4(0., 0., 2., 1.);
}
