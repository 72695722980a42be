namespace Kestro.Play;

static class Veteran
{
    public static void MoveInto(string data) => throw new ScriptException("not yet " + data);
}
