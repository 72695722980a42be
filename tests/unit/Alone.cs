using Xunit;

namespace Kestro.Tests;

/// <summary>For tests that measure what the whole process uses: nothing else runs beside them.</summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public class Alone;
